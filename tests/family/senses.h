// Looking, touching and waiting as a patient player does. Whatever does not come about throws `stuck`.
#pragma once
#include <functional>
#include <stdexcept>
#include "../player/hand.h"
#include "framework/inspector.h"
#include "stage/geometry.h"

struct stuck : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// The inspector's value; null when there is none just now.
nlohmann::json look(const std::string& path);
bool inView(const std::string& name);
/// A popup or a dialog is open.
bool asked();
std::optional<stage::point> placeOf(const std::string& id);
inline bool sees(const std::string& id) { return placeOf(id).has_value(); }

/// Waits until it is there.
void tap(const std::string& id, double thenWait = 400);
bool tapIfThere(const std::string& id, double thenWait = 400);
void backKey();
/// By the button where there is one.
void leaveScreen();
void write(const std::string& text);
/// Drags a list up or down until the object stands between these heights.
void scrollTo(const std::string& id, double top, double bottom);

bool within(double ms, const std::function<bool()>& done);
void waitFor(const std::string& what, const std::function<bool()>& done, double ms = 20000);
/// Takes the step again and again.
void until(const std::string& what, const std::function<bool()>& done, const std::function<void()>& step,
           int tries = 20);

enum class answer { no, yes };
/// Waits while the game loads, and answers popups and dialogs until none is left.
void settle(answer a = answer::no);
