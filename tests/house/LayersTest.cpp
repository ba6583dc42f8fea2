// Who may include whom, read from the #include lines.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <set>
#include <sstream>

#include "floor/store/Files.h"

namespace {

struct Include {
  std::string from, to;
};

std::vector<Include> includesIn(const std::string& folder) {
  static constexpr std::string_view Mark = "#include \"";
  std::vector<Include> all;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    std::ifstream file(entry.path());
    for (std::string line; entry.is_regular_file() && std::getline(file, line);)
      if (line.starts_with(Mark))
        all.push_back({entry.path(), line.substr(Mark.size(), line.find('"', Mark.size()) - Mark.size())});
  }
  return all;
}

bool inView(const std::string& file) { return file.find("/view/") != file.npos; }

std::string familyOf(const std::string& file) {  // its folder; a view/ counts to the folder that holds it
  return file.substr(0, inView(file) && file.starts_with("plaza/") ? file.find("/view/") : file.rfind('/'));
}

using Graph = std::map<std::string, std::map<std::string, std::string>>;  // folder, the folder it includes, an example

// The includes that lead from one folder to the other; empty when there is no way.
std::string way(Graph& graph, const std::string& from, const std::string& to, std::set<std::string>& seen) {
  for (auto& [next, example] : graph[from]) {
    if (next == to) return example;
    if (!seen.insert(next).second) continue;
    if (auto rest = way(graph, next, to, seen); !rest.empty()) return example + rest;
  }
  return {};
}

}  // namespace

TEST(Layers, EachIncludesOnlyWhatTheBuildSaysItUses) {
  std::ifstream table(shipped("layers.txt"));
  ASSERT_TRUE(table);
  for (std::string line; std::getline(table, line);) {
    std::istringstream words(line);
    std::vector<std::string> folders(std::istream_iterator<std::string>(words), {});
    for (auto& include : includesIn(folders[0]))
      EXPECT_TRUE(std::ranges::any_of(folders, [&](auto& folder) { return include.to.starts_with(folder + "/"); }))
          << include.from << " includes " << include.to;
  }
}

TEST(Layers, FoldersFormNoCircle) {
  Graph graph;
  for (auto* top : {"floor", "plaza", "game", "practice", "tools"})
    for (auto& [from, to] : includesIn(top))
      if (familyOf(from) != familyOf(to)) graph[familyOf(from)][familyOf(to)] = "\n  " + from + " includes " + to;
  for (auto& [folder, uses] : Graph(graph)) {
    std::set<std::string> seen;
    auto circle = way(graph, folder, folder, seen);
    EXPECT_TRUE(circle.empty()) << circle;
  }
}

TEST(Layers, InTheLobbyOnlyViewsDraw) {
  for (auto& [from, to] : includesIn("plaza")) {
    bool draws = (to.starts_with("floor/draw/") && to != "floor/draw/Image.h") ||
                 (to.starts_with("floor/widget/") && to != "floor/widget/Toast.h");
    EXPECT_TRUE(!draws || inView(from) || from.starts_with("plaza/kit/")) << from << " includes " << to;
  }
}

TEST(Layers, NoFamilyIncludesAnotherOnesPage) {
  for (auto* top : {"plaza", "game"})
    for (auto& [from, to] : includesIn(top)) {
      if (familyOf(from) == familyOf(to) || !to.starts_with("plaza/")) continue;
      auto source = readFile(to.substr(0, to.rfind('.')) + ".cpp").value_or("");
      EXPECT_EQ(source.find("registerPage<"), source.npos) << from << " includes " << to << ": open it by its tag";
    }
}
