// Pictures on the stage, and sprites that show the frames of a sheet.
#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>
#include "stage/node.h"

namespace stage {

class image : public node {
 public:
  struct Args {
    std::string file;                     // "art/coin.png"
    std::optional<double> width, height;  // drawn at this size; else a pixel of the plain file is a point
    bool fine = false;                    // always the double resolution: for what is shown larger than drawn
    place at;
  };
  explicit image(const Args& a);
  image(const std::shared_ptr<picture>& p, const place& at);

  /// Shows another file; an empty object stands for a missing one.
  void show(const std::string& file);
  bool missing() const { return !pic; }
  void resize(double w, double h);

  /// Bends the picture by moving its corners, in its own units: top left, top right, bottom right, bottom left.
  void bend(const std::array<point, 4>& offsets);

  box bounds() const override;
  void draw(painter& p) override;

 private:
  std::shared_ptr<picture> pic;
  std::optional<double> wantedWidth, wantedHeight;
  std::optional<std::array<point, 4>> corners;
  bool fine;
};

/// One picture of a sheet: a part of the file, shown at its untrimmed size.
struct sheetFrame {
  std::string name;
  double x = 0, y = 0, w = 0, h = 0;  // in the file
  double sourceX = 0, sourceY = 0, sourceW = 0,
         sourceH = 0;  // place of the part in the untrimmed picture, and its size
};

class sheet {
 public:
  /// The picture file with the frame table beside it: "art/menus/shelf/btn_music.png". None when one is missing.
  static std::shared_ptr<sheet> load(const std::string& file);
  static std::shared_ptr<sheet> of(const std::string& file, std::vector<sheetFrame> frames);
  /// Sheets stay at hand; this lets those go that nobody shows.
  static void forgetUnused();

  std::shared_ptr<picture> pic;
  std::vector<sheetFrame> frames;
  /// Frame numbers count from 1; 0 when there is no such name.
  int getFrameIndex(const std::string& name) const;

 private:
  static std::shared_ptr<sheet> read(const std::string& file);
};

/// A run through some frames.
struct sequence {
  std::string name;
  std::vector<int> frames;
  double time = 1000;   // of one whole pass, in ms
  int loops = 0;        // 0 = without end
  bool bounce = false;  // forward and back
};

/// Posted on a sprite's events.
struct spriteEvent {
  enum class phases { next, loop, ended };
  using enum phases;
  phases phase = next;
  int frame = 1;
};

class sprite : public node {
 public:
  struct Args {
    std::string file;
    std::shared_ptr<stage::sheet> sheet;  // instead of the file
    int frame = 1;
    std::vector<sequence> sequences;
    bool fine = false;
    place at;
  };
  explicit sprite(const Args& a);

  void setFrame(int number);
  void setFrame(const std::string& name);
  int frame() const { return shownFrame; }
  int frames() const { return from ? static_cast<int>(from->frames.size()) : 0; }
  const sheetFrame* current() const;
  bool missing() const { return !from; }

  /// Runs from its first frame; without a name, the sequence given first or last played.
  void play(const std::string& name = {});
  void play(sequence s);
  void pause();
  bool playing() const { return run.running(); }

  box bounds() const override;
  void draw(painter& p) override;

 private:
  void step();
  void showStep(int i);
  int steps() const;
  std::shared_ptr<stage::sheet> from;
  std::vector<sequence> sequences;
  sequence now;
  prop<int> shownFrame = 1;
  double began = 0;
  int at = 0, loopsDone = 0;
  bool fine;
  timer run;
};

}  // namespace stage
