// A picture of every page, with sample data. Each family of pages adds its own exhibits; one run opens, touches and leaves them
// all.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "drive/Driver.h"

struct Exhibit {
  std::string name;  // of its picture in build/gallery/
  std::string file;  // that draws it
  std::function<void(Driver&)> open;
  int tag = -1;  // of a page that the lobby opens by its tag
  Exhibit(std::string name, std::string file, std::function<void(Driver&)> open, int tag = -1)
      : name(std::move(name)), file(std::move(file)), open(std::move(open)), tag(tag) {
    all().push_back(this);
  }
  static std::vector<Exhibit*>& all() {
    static std::vector<Exhibit*> list;
    return list;
  }
};
