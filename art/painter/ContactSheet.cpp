#include "ContactSheet.h"

#include <iostream>

#include "Canvas.h"

namespace fs = std::filesystem;

namespace {

constexpr int Width = 1640, Height = 1500, Gap = 14, NameHeight = 16, Largest = 1600;

class Sheets {
 public:
  explicit Sheets(fs::path folder) : folder_(std::move(folder)) { fs::create_directories(folder_); }
  ~Sheets() { finish(); }

  void add(const Picture& picture, const Surface& surface) {
    const std::string name = fs::path(picture.file).filename().string();
    const double w = cairo_image_surface_get_width(surface.get()), h = cairo_image_surface_get_height(surface.get());
    const double scale = std::min(1.0, Largest / w), across = std::max(w * scale, 6.5 * static_cast<double>(name.size())),
                 down = h * scale + NameHeight;
    if (picture.chapter != chapter_) finish(), chapter_ = picture.chapter;
    if (x_ + across > Width) x_ = Gap, y_ += row_ + Gap, row_ = 0;
    if (y_ + down > Height && y_ > Gap) finish();
    if (!pen_) begin();
    draw(surface, scale, name, h * scale);
    x_ += across + Gap, row_ = std::max(row_, down);
  }

 private:
  void begin() {
    sheet_ = blank(Width, Height);
    pen_.reset(cairo_create(sheet_.get()));
    cairo_set_source_rgb(pen_.get(), .36, .58, .53);
    cairo_paint(pen_.get());
    cairo_select_font_face(pen_.get(), "Noto Sans CJK SC", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(pen_.get(), 11);
  }

  void draw(const Surface& surface, double scale, const std::string& name, double h) {
    cairo_save(pen_.get());
    cairo_translate(pen_.get(), x_, y_);
    cairo_scale(pen_.get(), scale, scale);
    cairo_set_source_surface(pen_.get(), surface.get(), 0, 0);
    cairo_paint(pen_.get());
    cairo_restore(pen_.get());
    cairo_set_source_rgb(pen_.get(), 1, 1, 1);
    cairo_move_to(pen_.get(), x_, y_ + h + 12);
    cairo_show_text(pen_.get(), name.c_str());
  }

  void finish() {
    if (pen_) save(sheet_, folder_ / (std::to_string(100 + ++count_).substr(1) + ".png"));
    pen_.reset();
    x_ = y_ = Gap, row_ = 0;
  }

  fs::path folder_;
  std::string chapter_;
  Surface sheet_{nullptr, cairo_surface_destroy};
  Pen pen_{nullptr, cairo_destroy};
  double x_ = Gap, y_ = Gap, row_ = 0;
  int count_ = 0;
};

}  // namespace

void makeContactSheets(const std::vector<Picture>& pictures, const fs::path& media, const fs::path& folder) {
  Sheets sheets(folder);
  for (const Picture& picture : pictures)
    if (picture.file.ends_with(".png")) sheets.add(picture, load(media / picture.file));
  std::cout << "picture sheets lie in " << folder.string() << '\n';
}
