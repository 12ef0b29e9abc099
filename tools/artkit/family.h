// A family is a series of pictures made of one template and a table. README.md describes the form.
#pragma once
#include <string>
#include <vector>
#include "files.h"

namespace artkit {

struct Drawing {
  std::string path;  ///< below assets/art, without ending: "menus/btn_ok"
  std::string svg;
};

/// Writes out all pictures of a `.family` file. Templates and included tables lie beside it.
/// A table that cannot be read throws; a single picture that fails is left out and reported.
std::vector<Drawing> expandFamily(const fs::path& file, std::vector<Problem>& problems);

}  // namespace artkit
