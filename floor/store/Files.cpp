#include "floor/store/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "floor/base/Log.h"

namespace fs = std::filesystem;
static thread_local std::error_code ignored;  // every function here reports failure by its result

std::string shipped(const std::string& file) {
  static const fs::path program = fs::read_symlink("/proc/self/exe", ignored);
  return program.parent_path().parent_path() / "share/qinglan" / file;
}

std::vector<std::string>& searchFolders() {
  static std::vector<std::string> folders;
  return folders;
}

std::string findFile(std::string_view name) {
  if (name.empty()) return {};
  if (name[0] == '/') return fs::is_regular_file(name, ignored) ? std::string(name) : std::string();
  for (auto& folder : searchFolders())
    if (auto file = fs::path(folder) / name; fs::is_regular_file(file, ignored)) return file;
  return {};
}

static std::string usersOwn() {
  const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
  if (data && fs::path(data).is_absolute()) return fs::path(data) / "qinglan";  // the standard says to ignore a relative path
  return fs::path(home ? home : ".") / ".local/share/qinglan";
}

std::string& writableFolder() {
  static std::string folder = usersOwn();
  return folder;
}

std::string writable(const std::string& file) { return fs::path(writableFolder()) / file; }

bool staysInside(std::string_view name) {
  if (name.empty() || name.find('\\') != name.npos || name.find('\0') != name.npos) return false;
  fs::path path(name);
  for (const auto& part : path)
    if (part == "..") return false;
  return path.is_relative();
}

bool fileExists(const std::string& file) { return fs::exists(file, ignored); }

bool moveFile(const std::string& from, const std::string& to) {
  std::error_code error;
  createDirectory(fs::path(to).parent_path());
  fs::rename(from, to, error);
  return !error;
}

bool createDirectory(const std::string& folder) {
  if (!folder.empty()) fs::create_directories(folder, ignored);
  return folder.empty() || fs::is_directory(folder, ignored);
}

bool removeDirectory(const std::string& folder) {
  std::error_code error;
  fs::remove_all(folder, error);
  return !error;
}

std::optional<std::string> readFile(const std::string& file) {
  std::error_code noFile;  // also for a folder or a device
  auto size = fs::file_size(file, noFile);
  if (noFile) return std::nullopt;
  std::ifstream in(file, std::ios::binary);
  if (!in) return std::nullopt;
  std::string bytes(size, '\0');
  bytes.resize(std::size_t(in.read(bytes.data(), std::streamsize(size)).gcount()));
  return bytes;
}

static bool writeThrough(const std::string& file, std::string_view bytes, Readers readers) {
  int out = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, readers == Readers::Owner ? 0600 : 0644);
  if (out < 0) return false;
  while (!bytes.empty()) {
    auto written = write(out, bytes.data(), bytes.size());
    if (written <= 0) break;
    bytes.remove_prefix(std::size_t(written));
  }
  bool kept = !fsync(out);
  return !close(out) && kept && bytes.empty();
}

bool writeFile(const std::string& file, std::string_view bytes, Readers readers) {
  std::string unfinished = file + ".new";
  createDirectory(fs::path(file).parent_path());
  if (writeThrough(unfinished, bytes, readers) && moveFile(unfinished, file)) return true;
  fs::remove(unfinished, ignored);
  say("Files", "cannot write", file);
  return false;
}
