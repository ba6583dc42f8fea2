#include "Canvas.h"

#include <fontconfig/fontconfig.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <cmath>
#include <cstdio>
#include <fstream>
#include <stdexcept>

#include <jpeglib.h>  // wants stdio before it

namespace fs = std::filesystem;

namespace {

struct Spot {
  int x, y, w, h;
};

Surface render(const Drawing& drawing, int zoom) {
  GError* error = nullptr;
  const auto bytes = reinterpret_cast<const guint8*>(drawing.svg.data());
  const auto check = [&error](bool good) {
    if (good) return;
    const std::string why = error ? error->message : "librsvg gives no reason";
    g_clear_error(&error);
    throw std::runtime_error(why);
  };
  const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
      rsvg_handle_new_from_data(bytes, drawing.svg.size(), &error), g_object_unref);
  check(handle != nullptr);
  double w = 0, h = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &w, &h))
    throw std::runtime_error("the drawing has no width and height");
  if (drawing.width > 0) h *= drawing.width / w, w = drawing.width;

  Surface out = blank(zoom * static_cast<int>(std::lround(w)), zoom * static_cast<int>(std::lround(h)));
  const Pen pen(cairo_create(out.get()), cairo_destroy);
  cairo_scale(pen.get(), zoom, zoom);
  const RsvgRectangle all{0, 0, w, h};
  check(rsvg_handle_render_document(handle.get(), pen.get(), &all, &error));
  return out;
}

Spot sizeOf(const Surface& surface) {
  return {0, 0, cairo_image_surface_get_width(surface.get()), cairo_image_surface_get_height(surface.get())};
}

std::vector<Spot> arranged(const std::vector<Surface>& frames, std::size_t across, Spot& whole) {
  std::vector<Spot> out;
  int x = 0, y = 0, row = 0;
  for (const Surface& frame : frames) {
    Spot spot = sizeOf(frame);
    if (out.size() % across == 0) x = 0, y += row, row = 0;
    spot.x = x, spot.y = y;
    out.push_back(spot);
    x += spot.w, row = std::max(row, spot.h);
    whole.w = std::max(whole.w, x), whole.h = std::max(whole.h, y + row);
  }
  return out;
}

std::string pair(int a, int b) { return "{" + std::to_string(a) + "," + std::to_string(b) + "}"; }

void saveFrames(const Picture& picture, const std::vector<Spot>& spots, Spot whole, const fs::path& file) {
  std::ofstream out(fs::path(file).replace_extension(".plist"));
  out << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n<key>frames</key>\n<dict>\n";
  for (std::size_t i = 0; i < spots.size(); ++i) {
    const auto [x, y, w, h] = spots[i];
    out << "<key>" << picture.drawings[i].name << "</key><dict><key>frame</key><string>{" << pair(x, y) << "," << pair(w, h)
        << "}</string><key>offset</key><string>{0,0}</string><key>rotated</key><false/><key>sourceSize</key><string>"
        << pair(w, h) << "</string></dict>\n";
  }
  out << "</dict>\n<key>metadata</key>\n<dict><key>format</key><integer>2</integer><key>size</key><string>"
      << pair(whole.w, whole.h) << "</string><key>textureFileName</key><string>" << file.filename().string()
      << "</string></dict>\n</dict>\n</plist>\n";
}

Surface composed(const Picture& picture, const fs::path& file, int zoom) {
  if (picture.drawings.size() == 1) return render(picture.drawings.front(), zoom);
  std::vector<Surface> frames;
  for (const Drawing& drawing : picture.drawings) frames.push_back(render(drawing, zoom));
  Spot whole{};
  const auto square = static_cast<std::size_t>(std::ceil(std::sqrt(static_cast<double>(frames.size()))));
  const auto spots = arranged(frames, picture.isSheet() ? square : frames.size(), whole);
  Surface out = blank(whole.w, whole.h);
  const Pen pen(cairo_create(out.get()), cairo_destroy);
  for (std::size_t i = 0; i < frames.size(); ++i) {
    cairo_set_source_surface(pen.get(), frames[i].get(), spots[i].x, spots[i].y);
    cairo_paint(pen.get());
  }
  if (picture.isSheet() && zoom == 1) saveFrames(picture, spots, whole, file);
  return out;
}

void checkCells(const Surface& surface, Cell cell) {
  const auto [x, y, w, h] = sizeOf(surface);
  if (cell.w && (w % cell.w || h != cell.h))
    throw std::runtime_error("is " + std::to_string(w) + "x" + std::to_string(h) + ", which no row of cells of " +
                             std::to_string(cell.w) + "x" + std::to_string(cell.h) + " fills");
}

// The cells of a strip stand side by side, so only their top and foot must be free.
void checkWords(const Surface& surface, bool strip) {
  const auto [x0, y0, w, h] = sizeOf(surface);
  const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
  const int stride = cairo_image_surface_get_stride(surface.get());
  const auto inked = [&](int x, int y) { return pixels[y * stride + x * 4 + 3] > 60; };
  for (int x = 0; x < w; ++x)
    if (inked(x, 0) || inked(x, h - 1)) throw std::runtime_error("its words are cut above or below: more h or less size");
  for (int y = 0; y < h && !strip; ++y)
    if (inked(0, y) || inked(w - 1, y)) throw std::runtime_error("its words are cut at the sides: more w or less size");
}

void saveJpg(const Surface& surface, const fs::path& path) {
  const std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "wb"), std::fclose);
  if (!file) throw std::runtime_error("cannot write " + path.string());
  const auto [x, y, w, h] = sizeOf(surface);
  jpeg_compress_struct press{};
  jpeg_error_mgr trouble;
  press.err = jpeg_std_error(&trouble);
  jpeg_create_compress(&press);
  jpeg_stdio_dest(&press, file.get());
  press.image_width = static_cast<JDIMENSION>(w), press.image_height = static_cast<JDIMENSION>(h);
  press.input_components = 4, press.in_color_space = JCS_EXT_BGRX;
  jpeg_set_defaults(&press);
  jpeg_set_quality(&press, 92, TRUE);
  jpeg_start_compress(&press, TRUE);
  unsigned char* row = cairo_image_surface_get_data(surface.get());
  for (int line = 0; line < h; ++line, row += cairo_image_surface_get_stride(surface.get()))
    jpeg_write_scanlines(&press, &row, 1);
  jpeg_finish_compress(&press);
  jpeg_destroy_compress(&press);
}

// Without filters: the client reads such a picture in half the time, and it is no larger.
void savePng(const Surface& surface, const fs::path& path) {
  const auto [x, y, w, h] = sizeOf(surface);
  std::string bytes;
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png_create_info_struct(png);
  const auto append = [](png_structp to, png_bytep data, std::size_t size) {
    static_cast<std::string*>(png_get_io_ptr(to))->append(reinterpret_cast<const char*>(data), size);
  };
  png_set_write_fn(png, &bytes, append, [](png_structp) {});
  png_set_IHDR(png, info, static_cast<png_uint_32>(w), static_cast<png_uint_32>(h), 8, PNG_COLOR_TYPE_RGB_ALPHA,
               PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  png_set_filter(png, PNG_FILTER_TYPE_BASE, PNG_FILTER_NONE);
  png_set_compression_level(png, 9);
  png_write_info(png, info);
  png_set_bgr(png);
  std::vector<unsigned char> row;
  for (int line = 0; line < h; ++line) {
    const auto* pixel = cairo_image_surface_get_data(surface.get()) + line * cairo_image_surface_get_stride(surface.get());
    row.clear();
    for (int column = 0; column < w; ++column, pixel += 4) {  // its colours are multiplied by its alpha
      const int alpha = pixel[3];
      for (int i = 0; i < 3; ++i) row.push_back(static_cast<unsigned char>(alpha ? (pixel[i] * 255 + alpha / 2) / alpha : 0));
      row.push_back(pixel[3]);
    }
    png_write_row(png, row.data());
  }
  png_write_end(png, info);
  png_destroy_write_struct(&png, &info);
  std::ofstream out(path, std::ios::binary);
  if (!out.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush())
    throw std::runtime_error("cannot write " + path.string());
}

// Where a release has no Bold cut of the brush font, fontconfig thickens the heaviest one again, and the strokes run together.
void keepBrushStrokes() {
  constexpr char rule[] = R"(<?xml version="1.0"?><!DOCTYPE fontconfig SYSTEM "fonts.dtd"><fontconfig><match target="font">
    <test name="family"><string>LXGW WenKai</string></test><edit name="embolden"><bool>false</bool></edit></match></fontconfig>)";
  if (!FcConfigParseAndLoadFromMemory(FcConfigGetCurrent(), reinterpret_cast<const FcChar8*>(rule), FcTrue))
    throw std::runtime_error("fontconfig refused the rule for the brush font");
}

}  // namespace

Surface blank(int w, int h) {
  Surface out(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, w, h), cairo_surface_destroy);
  if (cairo_surface_status(out.get()))
    throw std::runtime_error("no picture can be " + std::to_string(w) + "x" + std::to_string(h));
  return out;
}

Surface load(const fs::path& file) {
  Surface out(cairo_image_surface_create_from_png(file.c_str()), cairo_surface_destroy);
  if (cairo_surface_status(out.get())) throw std::runtime_error(file.string() + " is no picture");
  return out;
}

void save(const Surface& surface, const fs::path& file) {
  fs::create_directories(file.parent_path());
  const fs::path fresh = file.string() + ".new";
  if (file.extension() == ".jpg")
    saveJpg(surface, fresh);
  else
    savePng(surface, fresh);
  fs::rename(fresh, file);
}

void prepareFonts() {
  keepBrushStrokes();
  for (const char* family : {"LXGW WenKai", "Noto Sans CJK SC", "Noto Serif CJK SC", "Smiley Sans"}) {
    FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, nullptr);
    FcObjectSet* nothing = FcObjectSetCreate();
    FcFontSet* found = FcFontList(nullptr, wanted, nothing);
    const bool there = found && found->nfont > 0;
    FcFontSetDestroy(found), FcObjectSetDestroy(nothing), FcPatternDestroy(wanted);
    if (!there)
      throw std::runtime_error(std::string("the font ") + family + " is not installed (packages.txt names its package)");
  }
}

void paint(const Picture& picture, const fs::path& file) {
  fs::create_directories(file.parent_path());
  const Surface surface = composed(picture, file, 1);
  checkCells(surface, picture.cell);
  if (picture.words) checkWords(surface, picture.cell.w > 0);
  save(surface, file);
}

void paintSharp(const Picture& picture, const fs::path& file) { save(composed(picture, file, 2), file); }
