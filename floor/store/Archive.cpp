#include "floor/store/Archive.h"

#include <sys/stat.h>
#include <zip.h>
#include <zlib.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>

#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/store/Files.h"

static constexpr uint64_t Largest = 1u << 30;  // unpacked size; more is taken for a zip bomb

namespace {
class Archive {
 public:
  explicit Archive(const std::string& file) : zip_(zip_open(file.c_str(), ZIP_RDONLY, nullptr)) {}
  Archive(const Archive&) = delete;
  Archive& operator=(const Archive&) = delete;
  ~Archive() {
    if (zip_) zip_discard(zip_);
  }
  bool harmless() const;
  bool unpack(const std::string& folder, const std::function<void(double)>& part);

 private:
  std::string name(zip_uint64_t i) const {
    const char* name = zip_get_name(zip_, i, ZIP_FL_ENC_GUESS);
    return name ? name : "";
  }
  bool link(zip_uint64_t i) const {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(zip_, i, 0, &system, &attributes);
    return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
  }
  bool write(zip_uint64_t i, const std::string& file);

  zip_t* zip_;
  uint64_t left_ = Largest;
};

bool Archive::harmless() const {
  if (!zip_) return false;
  auto count = zip_uint64_t(zip_get_num_entries(zip_, 0));
  for (zip_uint64_t i = 0; i < count; ++i)
    if (!staysInside(name(i)) || link(i)) return false;
  return true;
}

bool Archive::write(zip_uint64_t i, const std::string& file) {
  std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> in(zip_fopen_index(zip_, i, 0), zip_fclose);
  if (!in) return false;
  createDirectory(std::filesystem::path(file).parent_path());
  std::ofstream out(file, std::ios::binary | std::ios::trunc);
  std::array<char, 65536> block;
  zip_int64_t size = 0;
  while (out && (size = zip_fread(in.get(), block.data(), block.size())) > 0) {
    if (uint64_t(size) > left_) return false;
    left_ -= uint64_t(size);
    out.write(block.data(), size);
  }
  out.close();
  return size == 0 && out;
}

bool Archive::unpack(const std::string& folder, const std::function<void(double)>& part) {
  auto count = zip_uint64_t(zip_get_num_entries(zip_, 0));
  for (zip_uint64_t i = 0; i < count; ++i) {
    std::string file = std::filesystem::path(folder) / name(i), unfinished = file + ".new";
    bool good = file.ends_with('/') ? createDirectory(file) : write(i, unfinished) && moveFile(unfinished, file);
    if (!good) {
      std::remove(unfinished.c_str());
      return false;
    }
    part(double(i + 1) / double(count));
  }
  return createDirectory(folder);
}
}  // namespace

void unZipAsync(const std::string& archive, const std::string& folder, Reply<bool> done, Reply<double> part) {
  // The callback is created and destroyed on the main thread: the worker only passes a handle back.
  auto listener = std::make_shared<Reply<double>>(std::move(part));
  auto good = std::make_shared<bool>(false);
  auto heavy = [archive, folder, listener, good] {
    Archive zip(archive);
    double told = 0;
    *good = zip.harmless() && zip.unpack(folder, [&](double now) {
      if (now - told < .01 && now < 1) return;
      told = now;
      Loop::the().post([listener, now] { (*listener)(now); });
    });
  };
  Loop::the().workThen(heavy, [archive, listener, good, done = std::move(done)] {
    if (!*good) say("Archive", "refused or broken:", archive);
    done(*good);
  });
}

std::string zipped(const std::vector<std::pair<std::string, std::string>>& files) {
  std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> memory(zip_source_buffer_create(nullptr, 0, 0, nullptr),
                                                                zip_source_free);
  zip_source_keep(memory.get());  // the archive takes one hold of it, the reading below needs its own
  zip_t* zip = zip_open_from_source(memory.get(), ZIP_TRUNCATE, nullptr);
  for (auto& [name, content] : files) {
    auto source = zip_source_buffer(zip, content.data(), content.size(), 0);
    auto at = zip_file_add(zip, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    if (at >= 0) zip_set_file_compression(zip, zip_uint64_t(at), ZIP_CM_STORE, 0);
  }
  zip_stat_t about;
  if (zip_close(zip) || zip_source_open(memory.get()) || zip_source_stat(memory.get(), &about)) return {};
  std::string bytes(about.size, '\0');
  zip_source_read(memory.get(), bytes.data(), bytes.size());
  zip_source_close(memory.get());
  return bytes;
}

std::optional<std::string> inflated(std::string_view packed, std::size_t largest) {
  z_stream stream{};
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = uInt(packed.size());
  if (inflateInit2(&stream, MAX_WBITS + 32) != Z_OK) return std::nullopt;  // 32: zlib or gzip header
  std::string out;
  std::array<char, 16384> block;
  int state = Z_OK;
  while (state == Z_OK && out.size() <= largest) {
    stream.next_out = reinterpret_cast<Bytef*>(block.data());
    stream.avail_out = block.size();
    state = inflate(&stream, Z_NO_FLUSH);
    out.append(block.data(), block.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  return state == Z_STREAM_END && out.size() <= largest ? std::optional(out) : std::nullopt;
}

std::string deflated(std::string_view bytes) {
  uLongf size = compressBound(bytes.size());
  std::string out(size, '\0');
  compress(reinterpret_cast<Bytef*>(out.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
  out.resize(size);
  return out;
}
