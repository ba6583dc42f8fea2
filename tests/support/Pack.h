// Archives for tests, also such as nobody should make.
#pragma once
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <zip.h>

#include <string>
#include <vector>

struct Packed {
  std::string name, text;
  // If set, text is the path that the link points to.
  bool link = false;
};
// The archive only borrows the texts, which are read at zip_close, so entries must live until
// then.
inline void pack(const std::string& file, const std::vector<Packed>& entries) {
  zip_t* zip = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (auto& e : entries) {
    auto i = zip_file_add(zip, e.name.c_str(), zip_source_buffer(zip, e.text.data(), e.text.size(), 0), ZIP_FL_ENC_UTF_8);
    // Unix keeps the file mode in the upper 16 bits.
    if (e.link) zip_file_set_external_attributes(zip, static_cast<zip_uint64_t>(i), 0, ZIP_OPSYS_UNIX, (S_IFLNK | 0777u) << 16);
  }
  ASSERT_EQ(zip_close(zip), 0);
}
