// The client's files: those it came with, found through search folders, and those in its own writable folder.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

std::string shipped(const std::string& file);  // in share/qinglan/ beside the program's own folder
std::vector<std::string>& searchFolders();     // set at the start; the first one that has a file wins
std::string findFile(std::string_view name);   // its path, or nothing; a full path finds itself

std::string& writableFolder();                       // set at the start; else the user's own
std::string writable(const std::string& file = {});  // a path in the writable folder
bool staysInside(std::string_view name);             // false for a name that would lead out of its folder

bool fileExists(const std::string&);
bool moveFile(const std::string& from, const std::string& to);
bool createDirectory(const std::string&);  // with its parents; true if it exists now
bool removeDirectory(const std::string&);  // recursively

std::optional<std::string> readFile(const std::string&);
enum class Readers { Everybody, Owner };
// Atomic: leaves the old file or the new one, never a part.
bool writeFile(const std::string&, std::string_view bytes, Readers = Readers::Everybody);
