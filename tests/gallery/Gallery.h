// A picture of every page and dialog, with sample data. Each family of pages adds its own exhibits, and each exhibit is a test.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "floor/drive/Driver.h"

struct Exhibit {
  std::string name;  // of its picture in build/gallery/
  std::string file;  // that draws it; every file that announces a page or a dialog is named by some exhibit
  std::function<void(Driver&)> open;
  Exhibit(std::string name, std::string file, std::function<void(Driver&)> open)
      : name(std::move(name)), file(std::move(file)), open(std::move(open)) {
    all().push_back(this);
  }
  static std::vector<Exhibit*>& all() {
    static std::vector<Exhibit*> list;
    return list;
  }
};
