#include "floor/draw/Image.h"

#include <cstdio>
// libjpeg wants FILE to be known first
#include <jpeglib.h>
#include <png.h>
#include <sys/mman.h>

#include <algorithm>
#include <cmath>
#include <csetjmp>
#include <memory>
#include <new>
#include <string_view>

#include "floor/store/Files.h"

namespace {
using File = std::unique_ptr<FILE, int (*)(FILE*)>;
File open(const std::string& name, const char* how) { return {std::fopen(name.c_str(), how), &std::fclose}; }

// What comes from outside may claim any size, and ask for any number of passes over it.
constexpr int LongestSide = 8192, MostPixels = 1 << 22, MostScans = 100;
bool modest(ImageSize size) {
  return size.w > 0 && size.h > 0 && size.w <= LongestSide && size.h <= LongestSide && size.w * size.h <= MostPixels;
}

uint32_t premultiplied(uint32_t c) {
  uint32_t a = c >> 24;
  if (a == 255) return c;
  auto by = [&](int shift) { return (((c >> shift & 255) * a + 127) / 255) << shift; };
  return by(0) | by(8) | by(16) | a << 24;
}
uint32_t plain(uint32_t c) {
  uint32_t a = c >> 24;
  if (a == 255 || a == 0) return c;
  auto by = [&](int shift) { return std::min<uint32_t>(255, ((c >> shift & 255) * 255 + a / 2) / a) << shift; };
  return by(0) | by(8) | by(16) | a << 24;
}

int bigEndian(std::string_view bytes, std::size_t at) {
  auto byte = [&](std::size_t i) { return uint32_t(uint8_t(bytes[at + i])); };
  return int(byte(0) << 24 | byte(1) << 16 | byte(2) << 8 | byte(3));
}

// Leaves out texts and profiles: the library would unpack each of them, to megabytes.
std::string withoutTexts(std::string_view png) {
  std::string kept(png.substr(0, 8));
  for (std::size_t at = 8, size; at + 12 <= png.size(); at += size) {
    size = std::size_t(uint32_t(bigEndian(png, at))) + 12;
    auto kind = png.substr(at + 4, 4);
    for (auto needed : {"IHDR", "PLTE", "tRNS", "gAMA", "sRGB", "IDAT", "IEND"})
      if (kind == needed) kept += png.substr(at, size);
  }
  return kept;
}

Image loadPng(const std::string& file, int margin) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  auto bytes = withoutTexts(readFile(file).value_or(""));
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return {};
  if (!modest({int(png.width), int(png.height)})) {
    png_image_free(&png);
    return {};
  }
  png.format = PNG_FORMAT_RGBA;
  Image image(int(png.width) + 2 * margin, int(png.height) + 2 * margin);
  if (!png_image_finish_read(&png, nullptr, image.row(margin) + margin, 4 * image.w, nullptr)) return {};
  for (auto& p : image.pixels) p = premultiplied(p);
  return image;
}

struct JpegError {
  jpeg_error_mgr manager;
  std::jmp_buf out;
};
void catchErrors(JpegError& error) {
  jpeg_std_error(&error.manager);
  error.manager.error_exit = [](j_common_ptr c) { std::longjmp(reinterpret_cast<JpegError*>(c->err)->out, 1); };
  error.manager.output_message = [](j_common_ptr) {};
}

bool readJpeg(FILE* in, Image* image, ImageSize* size, int margin = 0) {
  jpeg_decompress_struct jpeg{};
  JpegError error;
  jpeg.err = &error.manager;
  catchErrors(error);
  if (setjmp(error.out)) {
    jpeg_destroy_decompress(&jpeg);
    return false;
  }
  jpeg_create_decompress(&jpeg);
  jpeg_stdio_src(&jpeg, in);
  jpeg_read_header(&jpeg, TRUE);
  *size = {int(jpeg.image_width), int(jpeg.image_height)};
  if (image && modest(*size)) {
    jpeg_progress_mgr progress{};
    progress.progress_monitor = [](j_common_ptr c) {
      if (reinterpret_cast<j_decompress_ptr>(c)->input_scan_number > MostScans) c->err->error_exit(c);
    };
    jpeg.progress = &progress;
    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    *image = Image(size->w + 2 * margin, size->h + 2 * margin);
    while (jpeg.output_scanline < jpeg.output_height) {
      auto* row = reinterpret_cast<JSAMPLE*>(image->row(margin + int(jpeg.output_scanline)) + margin);
      jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
  }
  jpeg_destroy_decompress(&jpeg);
  return true;
}

bool saveJpeg(const Image& image, FILE* out) {
  jpeg_compress_struct jpeg{};
  JpegError error;
  jpeg.err = &error.manager;
  catchErrors(error);
  if (setjmp(error.out)) {
    jpeg_destroy_compress(&jpeg);
    return false;
  }
  jpeg_create_compress(&jpeg);
  jpeg_stdio_dest(&jpeg, out);
  jpeg.image_width = JDIMENSION(image.w);
  jpeg.image_height = JDIMENSION(image.h);
  jpeg.input_components = 4;
  jpeg.in_color_space = JCS_EXT_RGBA;
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, 90, TRUE);
  jpeg_start_compress(&jpeg, TRUE);
  while (jpeg.next_scanline < jpeg.image_height) {
    auto* row = reinterpret_cast<JSAMPLE*>(const_cast<uint32_t*>(image.row(int(jpeg.next_scanline))));
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  return true;
}
}  // namespace

void* hugePages(std::size_t bytes) {
  static constexpr std::size_t Page = 2 << 20;
  bool large = bytes >= Page / 2;
  if (large) bytes = (bytes + Page - 1) / Page * Page;
  void* block = nullptr;
  if (posix_memalign(&block, large ? Page : sizeof(void*), bytes)) throw std::bad_alloc();
#ifdef MADV_HUGEPAGE
  if (large) madvise(block, bytes, MADV_HUGEPAGE);
#endif
  return block;
}

ImageSize imageSize(const std::string& file) {
  auto in = open(file, "rb");
  if (!in) return {};
  char start[24];
  std::string_view head(start, std::fread(start, 1, sizeof start, in.get()));
  if (head.size() == sizeof start && head.starts_with("\x89PNG\r\n\x1a\n")) {
    ImageSize size{bigEndian(head, 16), bigEndian(head, 20)};
    return modest(size) ? size : ImageSize{};
  }
  if (!head.starts_with("\xff\xd8")) return {};
  std::rewind(in.get());
  ImageSize size;
  return readJpeg(in.get(), nullptr, &size) && modest(size) ? size : ImageSize{};
}

Image loadImage(const std::string& file, int margin) {
  auto in = open(file, "rb");
  if (!in) return {};
  int first = std::fgetc(in.get());
  if (first == 0x89) return loadPng(file, margin);
  std::rewind(in.get());
  Image image;
  ImageSize size;
  return first == 0xff && readJpeg(in.get(), &image, &size, margin) ? std::move(image) : Image{};
}

bool saveImage(const Image& image, const std::string& file) {
  if (!image) return false;
  if (file.ends_with(".jpg")) {
    auto out = open(file, "wb");
    return out && saveJpeg(image, out.get()) && std::fflush(out.get()) == 0;
  }
  Image straight = image;
  for (auto& p : straight.pixels) p = plain(p);
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = png_uint_32(image.w);
  png.height = png_uint_32(image.h);
  png.format = PNG_FORMAT_RGBA;
  png.flags = PNG_IMAGE_FLAG_FAST;
  return png_image_write_to_file(&png, file.c_str(), 0, straight.pixels.data(), 0, nullptr) != 0;
}

Image part(const Image& from, int x, int y, int w, int h) {
  x = std::clamp(x, 0, from.w);
  y = std::clamp(y, 0, from.h);
  Image cut(std::clamp(w, 0, from.w - x), std::clamp(h, 0, from.h - y));
  for (int r = 0; r < cut.h; ++r) std::copy_n(from.row(y + r) + x, cut.w, cut.row(r));
  return cut;
}

// Each new pixel is the mean of the area it covers.
Image scaled(const Image& from, int w, int h) {
  if (!from || w <= 0 || h <= 0) return {};
  if (w == from.w && h == from.h) return from;
  Image to(w, h);
  double sx = double(from.w) / w, sy = double(from.h) / h;
  for (int y = 0; y < h; ++y) {
    double y0 = y * sy, y1 = std::max((y + 1) * sy, y0 + 1);
    for (int x = 0; x < w; ++x) {
      double x0 = x * sx, x1 = std::max((x + 1) * sx, x0 + 1), sum[4] = {}, area = 0;
      for (int v = int(y0); v < y1 && v < from.h; ++v)
        for (int u = int(x0); u < x1 && u < from.w; ++u) {
          double cover = (std::min(u + 1., x1) - std::max<double>(u, x0)) * (std::min(v + 1., y1) - std::max<double>(v, y0));
          uint32_t p = from.row(v)[u];
          for (int i = 0; i < 4; ++i) sum[i] += cover * (p >> 8 * i & 255);
          area += cover;
        }
      uint32_t p = 0;
      for (int i = 0; i < 4; ++i) p |= uint32_t(std::lround(sum[i] / area)) << 8 * i;
      to.row(y)[x] = p;
    }
  }
  return to;
}

Image rounded(const Image& from, int across) {
  if (!from || across <= 0) return {};
  int side = std::min(from.w, from.h);
  Image face = scaled(part(from, (from.w - side) / 2, (from.h - side) / 2, side, side), across, across);
  double r = across / 2.;
  for (int y = 0; y < across; ++y)
    for (int x = 0; x < across; ++x) {
      double cover = std::clamp(r - std::hypot(x + .5 - r, y + .5 - r) + .5, 0., 1.);
      uint32_t &p = face.row(y)[x], cut = 0;
      for (int i = 0; i < 4; ++i) cut |= uint32_t(std::lround(cover * (p >> 8 * i & 255))) << 8 * i;
      p = cut;
    }
  return face;
}
