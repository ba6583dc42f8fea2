// Pixels in memory: red, green, blue, alpha, already multiplied by alpha, the top row first.
#pragma once
#include <cstdint>
#include <cstdlib>
#include <string>
#include <vector>

// Large pictures get huge pages, where the system has them: the first touch of a thousand small ones takes longer than decoding.
void* hugePages(std::size_t bytes);
template <class T>
struct HugePages {
  using value_type = T;
  T* allocate(std::size_t count) { return static_cast<T*>(hugePages(count * sizeof(T))); }
  void deallocate(T* block, std::size_t) { std::free(block); }
  bool operator==(const HugePages&) const = default;
};

struct Image {
  int w = 0, h = 0;
  std::vector<uint32_t, HugePages<uint32_t>> pixels;
  Image() = default;
  Image(int width, int height) : w(width), h(height), pixels(std::size_t(width) * std::size_t(height)) {}
  explicit operator bool() const { return w > 0 && h > 0; }
  uint32_t* row(int y) { return pixels.data() + std::size_t(y) * std::size_t(w); }
  const uint32_t* row(int y) const { return pixels.data() + std::size_t(y) * std::size_t(w); }
};

struct ImageSize {
  int w = 0, h = 0;
};
ImageSize imageSize(const std::string& file);              // reads only the header; 0 by 0 unless loadImage would read it
Image loadImage(const std::string& file, int margin = 0);  // with so many clear pixels around it; empty for a broken file
bool saveImage(const Image&, const std::string& file);     // by the extension: .png or .jpg
Image part(const Image&, int x, int y, int w, int h);
Image scaled(const Image&, int w, int h);
Image rounded(const Image&, int across);  // scaled to cover a circle, cut to it
