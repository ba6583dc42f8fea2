/*
 * Reads the world's file once at construction and writes it back whole in save(), laying the
 * loaded registers over what was read, so that those nobody asked for survive.
 */
#include "practice/world/World.h"

#include "floor/base/Log.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"

World::World(std::string file, unsigned seed) : chance(seed), file_(std::move(file)) {
  auto text = readFile(file_);
  if (!text) return;
  saved_ = Value::fromJson(*text);
  // Moved aside so that the next save() does not write over it.
  if (!saved_ && moveFile(file_, file_ + ".broken")) say("Practice", file_, "is no JSON and was put aside: a fresh start");
}

void World::save() {
  if (file_.empty()) return;
  for (auto& [name, saved] : savers_) saved_.at(name) = saved();
  writeFile(file_, saved_.toJson(), Readers::Owner);  // it holds the digests of passwords
}

uint32_t World::now() { return uint32_t(Stage::the().wall()); }
