#include "Archive.h"

#include <openssl/evp.h>
#include <zip.h>

#include <algorithm>
#include <fstream>
#include <iostream>
#include <memory>
#include <nlohmann/json.hpp>
#include <vector>

#include "Kit.h"

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

constexpr const char* ListName = "filemd5List.json";

std::vector<fs::path> filesBelow(const fs::path& folder) {
  std::vector<fs::path> out;
  if (!fs::exists(folder)) return out;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    const auto name = entry.path().filename().string(), ending = entry.path().extension().string();
    if (entry.is_regular_file() && name != ListName && !name.starts_with('.') && ending != ".new" && ending != ".part")
      out.push_back(entry.path());
  }
  std::ranges::sort(out);
  return out;
}

// `base` is the folder that the list's paths start from.
std::string listOf(const std::vector<fs::path>& files, const fs::path& base, Json head) {
  Json& list = head["listdata"] = Json::array();
  for (const fs::path& file : files) {
    const std::string bytes = readFile(file);
    const std::string folder = file.parent_path().lexically_relative(base).string() + "/";
    list.push_back({{"path", folder}, {"name", file.filename().string()}, {"md5", md5(bytes)}, {"size", bytes.size()}});
  }
  list.push_back({{"allcount", files.size()}});
  return head.dump(1);
}

void zip(const std::vector<fs::path>& files, const fs::path& media, const fs::path& archive) {
  const fs::path fresh = archive.string() + ".new";
  fs::create_directories(archive.parent_path());
  const auto fail = [&](const std::string& why) { throw std::runtime_error("cannot pack " + archive.string() + ": " + why); };
  int code = 0;
  zip_t* out = zip_open(fresh.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
  if (!out) fail("error " + std::to_string(code));
  for (const fs::path& file : files) {
    const auto at =
        zip_file_add(out, file.lexically_relative(media).c_str(), zip_source_file(out, file.c_str(), 0, -1), ZIP_FL_ENC_UTF_8);
    if (at < 0) fail(zip_strerror(out));
    zip_set_file_compression(out, static_cast<zip_uint64_t>(at), ZIP_CM_STORE, 0);  // pictures and sounds are packed already
  }
  if (zip_close(out)) fail(zip_strerror(out));
  fs::rename(fresh, archive);
}

void pack(const Json& what, const fs::path& media) {
  const fs::path archive = media / "client/res" / what.at("archive").get<std::string>();
  const fs::path folder = media / what.at("folder").get<std::string>(),
                 list = media / what.at("list").get<std::string>() / ListName;
  auto files = filesBelow(folder);
  const std::string fresh = listOf(files, media / what.at("base").get<std::string>(), what.at("head"));
  if (fs::exists(archive) && fs::exists(list) && readFile(list) == fresh) return;
  fs::create_directories(list.parent_path());
  std::ofstream(list) << fresh;
  files.push_back(list);
  zip(files, media, archive);
  std::cout << "packed " << files.size() << " files into " << archive.string() << '\n';
}

}  // namespace

std::string md5(const std::string& bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
  std::string out;
  for (unsigned i = 0; i < size; ++i) out += {"0123456789abcdef"[digest[i] >> 4], "0123456789abcdef"[digest[i] & 15]};
  return out;
}

void packArchives(const fs::path& versions, const fs::path& media) {
  for (const Json& archive : Json::parse(readFile(versions))) pack(archive, media);
}
