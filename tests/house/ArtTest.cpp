#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // std::regex under the sanitizers
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "floor/draw/Picture.h"

namespace fs = std::filesystem;

static Picture drawn(const std::string& name) {  // as buttons and the table name them too
  std::string table = "game/chess/sparrowkvmj/res/";
  for (const std::string& folder : {std::string(), table, table + "end/"})
    for (const char* ending : {"", "_0"})
      if (Picture::exists(folder + name + ending)) return Picture(folder + name + ending);
  return {};
}

template <class Check>
static void everyMatch(const std::regex& pattern, Check check) {
  std::error_code ignored;
  for (const char* folder : {"client", "plaza", "game"})
    for (auto& entry : fs::recursive_directory_iterator(folder, ignored)) {
      if (entry.path().extension() != ".cpp" && entry.path().extension() != ".h") continue;
      std::ifstream in(entry.path());
      std::string line;
      for (int number = 1; std::getline(in, line); ++number)
        for (std::sregex_iterator match(line.begin(), line.end(), pattern), end; match != end; ++match)
          check(*match, entry.path().string() + ":" + std::to_string(number));
    }
}

TEST(Art, EveryPictureThatCodeNamesIsDrawn) {
  // A name in quotes where a widget or a picture is made; one that is glued together at run time goes on after its quote.
  std::regex made(R"((?:Sprite>|Button>|CheckBox>|Slider>|Picture|option|addPageHead|addDialogTitle|\bres)\(.*)"),
      name(R"x("([A-Za-z]\w*(?:/\w+)*[/_]\w*[A-Za-z0-9])"(?!\s*\+))x");
  everyMatch(made, [&](const std::smatch& call, const std::string& where) {
    std::string text = call.str();
    for (std::sregex_iterator match(text.begin(), text.end(), name), end; match != end; ++match)
      EXPECT_TRUE(drawn((*match)[1])) << where << " names " << (*match)[1];
  });
}

TEST(Art, AStripIsARowOfItsCells) {
  std::regex strip(R"x(Strip\b[^"]*"([^"]+)",\s*(?:Size)?\{(\d+),\s*(\d+)\})x");
  everyMatch(strip, [](const std::smatch& match, const std::string& where) {
    Size size = drawn(match[1]).size();
    EXPECT_TRUE(size.w > 0 && int(size.w) % std::stoi(match[2]) == 0 && size.h == std::stoi(match[3]))
        << where << ": " << match[1] << " is " << size.w << " x " << size.h;
  });
}
