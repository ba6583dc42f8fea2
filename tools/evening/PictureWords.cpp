#include "tools/evening/PictureWords.h"

#include <fstream>

#include "floor/draw/Picture.h"
#include "floor/store/Files.h"

void learnPictureWords() {
  std::ifstream list(shipped("catalogue.tsv"));
  std::string folder;  // a picture is named with it or, outside the games, without
  for (std::string line; std::getline(list, line);) {
    if (line.starts_with("[")) folder = line.substr(1, line.find(']') - 1) + "/";
    auto name = line.substr(0, line.find('\t')), text = std::string("\ttext=\"");
    auto at = line.find(text);
    if (at == std::string::npos) at = line.find(text = " text=\"");
    if (at == std::string::npos || name.empty() || name[0] == '#') continue;
    at += text.size();
    name.resize(name.rfind('.'));
    auto words = line.substr(at, line.find('"', at) - at);
    if (words == " ") continue;  // a blank only switches the template's own text off
    Picture::say(folder + name, words);
    if (!folder.starts_with("game/")) Picture::say(name, words);
  }
}
