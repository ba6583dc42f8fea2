// Some games describe their private-room rules by single letters. This table gives the words for them.
#pragma once
#include <map>
#include <string>

namespace GF {

// By game kind and letter. The games of this edition send their rules in words, so it starts without rows.
inline std::map<int, std::map<std::string, std::string>> BattleRealDes;

inline std::string GetRealDes(int kind, const std::string& described) {  // without an entry: the server's own text
  auto game = BattleRealDes.find(kind);
  return game != BattleRealDes.end() && game->second.contains(described) ? game->second.at(described) : described;
}

}  // namespace GF
