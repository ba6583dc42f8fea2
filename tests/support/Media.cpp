/*
 * Points the picture search at folders under build/media, which are relative, hence the change of
 * working directory before anything else.
 */
#include "tests/support/Media.h"

#include <filesystem>

#include "floor/store/Files.h"
#include "tools/evening/PictureWords.h"

void useMedia(const std::string& project) {
  std::filesystem::current_path(project);
  searchFolders().clear();
  for (const char* folder : {"client/res", "client", "plaza/res", "plaza/general", ""})
    searchFolders().push_back("build/media/" + std::string(folder));
  learnPictureWords();
}
