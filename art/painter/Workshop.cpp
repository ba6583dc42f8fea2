#include "Workshop.h"

#include <atomic>
#include <fstream>
#include <mutex>
#include <thread>

#include "Archive.h"
#include "Canvas.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* NotesFile = ".painted";  // a line a picture: digest, file
using Notes = std::map<std::string, std::size_t>;

Notes readNotes(const fs::path& folder) {
  Notes notes;
  std::ifstream in(folder / NotesFile);
  std::size_t digest = 0;
  std::string file;
  while (in >> digest && in.ignore() && std::getline(in, file)) notes[file] = digest;
  return notes;
}

void saveNotes(const Notes& notes, const fs::path& folder) {
  const fs::path fresh = folder / (std::string(NotesFile) + ".new");
  std::ofstream out(fresh);
  for (const auto& [file, digest] : notes) out << digest << ' ' << file << '\n';
  out.close();
  fs::rename(fresh, folder / NotesFile);
}

void removePicture(const fs::path& file) {
  fs::remove(file);
  fs::remove(fs::path(file).replace_extension(".plist"));
}

template <class Job>
void onAllCores(std::size_t jobs, const Job& job) {
  std::atomic<std::size_t> next = 0;
  std::vector<std::jthread> hands;
  for (unsigned i = 0; i < std::max(1U, std::thread::hardware_concurrency()); ++i)
    hands.emplace_back([&] {
      for (std::size_t mine; (mine = next++) < jobs;) job(mine);
    });
}

}  // namespace

Work bringUpToDate(const std::vector<Picture>& pictures, const fs::path& folder, std::vector<Trouble>& troubles) {
  Notes old = readNotes(folder), notes;
  std::vector<std::pair<const Picture*, std::size_t>> changed;
  for (const Picture& picture : pictures) {
    const std::size_t digest = picture.digest();
    const auto known = old.extract(picture.file);
    if (known && known.mapped() == digest && fs::exists(folder / picture.file))
      notes[picture.file] = digest;
    else
      changed.emplace_back(&picture, digest);
  }

  std::mutex door;
  onAllCores(changed.size(), [&](std::size_t i) {
    const auto& [picture, digest] = changed[i];
    try {
      paint(*picture, folder / picture->file);
      const std::lock_guard lock(door);
      notes[picture->file] = digest;
    } catch (const std::exception& error) {
      const std::lock_guard lock(door);
      troubles.push_back({picture->line, picture->file + ": " + error.what()});
    }
  });

  for (const auto& [file, digest] : old) removePicture(folder / file);
  if (!changed.empty() || !old.empty()) saveNotes(notes, folder);
  return {static_cast<int>(changed.size()), static_cast<int>(old.size())};
}

Work sharpen(const std::vector<Picture>& pictures, const fs::path& folder) {
  constexpr int MostPixels = 300'000;
  const fs::path twins = folder / "client/sharp";
  fs::create_directories(twins);
  std::map<fs::path, const Picture*> wanted;
  for (const Picture& picture : pictures)
    if (picture.file.ends_with(".png")) wanted[twins / (md5(readFile(folder / picture.file)) + ".png")] = &picture;

  Work work;
  for (const auto& twin : fs::directory_iterator(twins))
    if (!wanted.erase(twin.path())) work.removed += fs::remove(twin.path());
  const std::vector<std::pair<fs::path, const Picture*>> jobs(wanted.begin(), wanted.end());
  std::atomic<int> painted = 0;
  onAllCores(jobs.size(), [&](std::size_t i) {
    const auto& [twin, picture] = jobs[i];
    const Surface small = load(folder / picture->file);
    if (cairo_image_surface_get_width(small.get()) * cairo_image_surface_get_height(small.get()) > MostPixels) return;
    paintSharp(*picture, twin);
    ++painted;
  });
  work.painted = painted;
  return work;
}
