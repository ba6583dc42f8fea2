// The catalogue: which picture file comes from which drawing.
#pragma once

#include <string>
#include <vector>

#include "Kit.h"

struct Cell {
  int w = 0, h = 0;
};

struct Drawing {
  std::string name, svg;  // name: of the frame, when the picture is a sheet
  double width = 0;       // 0: as drawn
};

struct Picture {
  std::string file, chapter;
  int line = 0;
  Cell cell;                      // of a strip
  bool words = false;             // and nothing else: none may be cut at the edge
  std::vector<Drawing> drawings;  // several: side by side in a strip, or frames of a sheet
  bool isSheet() const { return !drawings.front().name.empty(); }
  std::size_t digest() const;  // changes when the finished picture would
};

struct Trouble {
  int line;
  std::string what;
};

// Lines that cannot be read land in `troubles`; the others are returned.
std::vector<Picture> readCatalogue(const std::filesystem::path& file, const Kit&, std::vector<Trouble>& troubles);
