// sounds OUT            makes in OUT what is missing or has changed
// sounds OUT --check    measures everything in OUT and says what is wrong
#include <atomic>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <map>
#include <mutex>
#include <sstream>
#include <thread>

#include "Job.h"
#include "Level.h"

namespace fs = std::filesystem;

namespace {
std::string wholeFile(const fs::path& path) {
  std::ifstream in(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

std::vector<Job> everything() {
  auto jobs = effects();
  for (auto&& more : {tunes(SOUND_SOURCES), voices(fs::path(SOUND_SOURCES) / "voices.tsv")})
    jobs.insert(jobs.end(), more.begin(), more.end());
  return jobs;
}

// All cores take jobs from one heap until it is empty.
void onAllCores(std::size_t count, const std::function<void(std::size_t)>& job) {
  std::atomic<std::size_t> next = 0;
  std::vector<std::jthread> crew;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    crew.emplace_back([&] {
      for (std::size_t mine; (mine = next++) < count;) job(mine);
    });
}

// How sounds are made: when the program changes, all are made anew; another build of the same program changes nothing.
std::size_t program() {
  std::size_t sum = 0;
  for (auto& entry : fs::directory_iterator(SOUND_SOURCES))
    if (auto kind = entry.path().extension(); kind == ".cpp" || kind == ".h")
      sum += std::hash<std::string>{}(wholeFile(entry.path()));
  return sum;
}

// What each file was made from: a sound whose mark still stands needs no work.
using Marks = std::map<std::string, std::string>;
Marks readMarks(const fs::path& path) {
  Marks marks;
  std::ifstream in(path);
  for (std::string file, mark; in >> mark >> file;) marks[file] = mark;
  return marks;
}

std::string make(const Job& job, const fs::path& out) {
  auto path = out / job.file, part = fs::path(path.string() + ".part");
  fs::create_directories(path.parent_path());
  try {
    if (!writeSound(part, levelled(job.make(), job.decibels), job.packed())) return job.file + ": cannot be written";
    fs::rename(part, path);
    return {};
  } catch (const std::exception& trouble) {
    return job.file + ": " + trouble.what();
  }
}

std::string faults(const Job& job, const fs::path& out) {
  auto sound = readSound(out / job.file);
  if (!sound.length()) return job.file + ": missing or no sound\n";
  std::ostringstream all;
  all.precision(3);
  auto must = [&](bool good, const char* what, double is, double wanted) {
    if (!good) all << job.file << ": " << what << " " << is << ", wanted " << wanted << '\n';
  };
  must(std::abs(loudness(sound) - job.decibels) < 1.5, "loudness in decibels", loudness(sound), job.decibels);
  must(peak(sound) < .97, "clipped, peak", peak(sound), .97);
  must(sound.seconds() <= job.longest, "too long, seconds", sound.seconds(), job.longest);
  must(sound.seconds() >= .05, "too short, seconds", sound.seconds(), .05);
  if (job.loops) {
    must(seam(sound) < 1.5, "clicks where it goes round", seam(sound), 1.5);
  } else {
    must(quietStart(sound) < .03, "silent start, seconds", quietStart(sound), .03);
    must(quietEnd(sound) < .15, "silent end, seconds", quietEnd(sound), .15);
  }
  return all.str();
}

int check(const std::vector<Job>& jobs, const fs::path& out) {
  std::vector<std::string> found(jobs.size());
  onAllCores(jobs.size(), [&](std::size_t i) { found[i] = faults(jobs[i], out); });
  int bad = 0;
  for (auto& text : found) std::cerr << text, bad += !text.empty();
  std::cout << "sounds: " << jobs.size() - std::size_t(bad) << " good, " << bad << " with faults\n";
  return bad ? 1 : 0;
}

int makeAll(const std::vector<Job>& jobs, const fs::path& out) {
  auto marksFile = out / ".sounds";
  auto marks = readMarks(marksFile);
  const auto maker = program();
  std::mutex door;
  std::atomic<int> made = 0, failed = 0;
  onAllCores(jobs.size(), [&](std::size_t i) {
    auto mark = std::to_string(maker ^ std::hash<std::string>{}(jobs[i].file + '\n' + jobs[i].source));
    {
      std::lock_guard lock(door);
      if (marks[jobs[i].file] == mark && fs::exists(out / jobs[i].file)) return;
    }
    auto trouble = make(jobs[i], out);
    std::lock_guard lock(door);
    trouble.empty() ? ++made : ++failed;
    if (trouble.empty())
      marks[jobs[i].file] = mark;
    else
      std::cerr << trouble << '\n';
  });
  if (made) {
    std::ofstream file(marksFile);
    for (auto& [name, mark] : marks) file << mark << ' ' << name << '\n';
  }
  std::cout << "sounds: " << made << " made, " << jobs.size() - std::size_t(made + failed) << " unchanged, " << failed
            << " failed\n";
  return failed ? 1 : 0;
}
}  // namespace

int main(int count, char** words) {
  if (count < 2) {
    std::cerr << "say where to put the sounds: sounds OUT [--check]\n";
    return 2;
  }
  try {
    auto jobs = everything();
    return count > 2 && std::string(words[2]) == "--check" ? check(jobs, words[1]) : makeAll(jobs, words[1]);
  } catch (const std::exception& trouble) {
    std::cerr << "sounds: " << trouble.what() << '\n';
    return 1;
  }
}
