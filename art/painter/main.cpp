// Makes the client's pictures: painter [--sharp] [--sheets FOLDER] [MEDIA FOLDER]
#include <algorithm>
#include <chrono>
#include <iostream>

#include "Archive.h"
#include "Canvas.h"
#include "ContactSheet.h"
#include "Workshop.h"

namespace fs = std::filesystem;

namespace {

void copyPages(const fs::path& from, const fs::path& to) {
  if (!fs::exists(from)) return;
  fs::create_directories(to);
  fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
}

int run(const fs::path& media, const fs::path& sheets, bool sharp) {
  const auto start = std::chrono::steady_clock::now();
  const fs::path catalogue = "art/catalogue.tsv";
  std::vector<Trouble> troubles;
  prepareFonts();
  const auto pictures = readCatalogue(catalogue, Kit("art"), troubles);
  fs::create_directories(media);
  const Work work = bringUpToDate(pictures, media, troubles);

  std::ranges::sort(troubles, {}, &Trouble::line);
  for (const auto& [line, what] : troubles) std::cerr << catalogue.string() << ":" << line << ": " << what << '\n';
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  std::cout << "painted " << work.painted << " of " << pictures.size() << " pictures in " << took.count() << " s\n";
  copyPages("art/pages", media / "plaza/res/info");
  packArchives("art/archives.json", media);
  if (troubles.empty() && sharp) std::cout << "painted " << sharpen(pictures, media).painted << " at twice the size\n";
  if (troubles.empty() && !sheets.empty()) makeContactSheets(pictures, media, sheets);
  return troubles.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** words) try {
  fs::path media = "build/media", sheets;
  bool sharp = false;
  for (int i = 1; i < count; ++i) {
    if (std::string_view(words[i]) == "--sheets" && i + 1 < count)
      sheets = words[++i];
    else if (std::string_view(words[i]) == "--sharp")
      sharp = true;
    else
      media = words[i];
  }
  return run(media, sheets, sharp);
} catch (const std::exception& error) {
  std::cerr << "painter: " << error.what() << '\n';
  return 1;
}
