// Fresh folders that go with their test.
#pragma once
#include <unistd.h>

#include <filesystem>
#include <string>

#include "floor/store/Files.h"
#include "floor/store/Settings.h"

class TestFolder {
 public:
  TestFolder() {
    std::string pattern = std::filesystem::temp_directory_path() / "qinglan-XXXXXX";
    path = mkdtemp(pattern.data());
  }
  TestFolder(const TestFolder&) = delete;
  TestFolder& operator=(const TestFolder&) = delete;
  ~TestFolder() {
    saveSettings();  // a later save would make the folder anew
    std::filesystem::remove_all(path);
  }
  std::string operator/(const std::string& name) const { return path + "/" + name; }
  std::string path;
};
