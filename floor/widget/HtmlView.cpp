#include "floor/widget/HtmlView.h"

#include <litehtml/litehtml.h>

#include <array>
#include <cmath>
#include <map>
#include <set>

#include "floor/draw/Font.h"
#include "floor/draw/Painter.h"
#include "floor/stage/Timer.h"
#include "floor/store/Files.h"
#include "floor/widget/HtmlGuard.h"
#include "floor/widget/ScrollThumb.h"

using namespace litehtml;

namespace {
constexpr char Sheet[] =
    "html,body,div,p,h1,h2,h3,h4,h5,h6,ul,ol,table,blockquote,center,hr{display:block}head,style{display:none}"
    "center{text-align:center}thead,tfoot{display:table-row-group}"
    "body{margin:8px}p,ul,ol{margin:1em 0}"
    "h1,h2,h3,b,strong,th{font-weight:bold}h1{font-size:2em;margin:.67em 0}h2{font-size:1.5em;margin:.75em 0}"
    "h3{font-size:1.17em;margin:.8em 0}ul,ol{padding-left:40px}li{display:list-item}"
    "table{display:table;border-collapse:separate;border-spacing:2px}tr{display:table-row}tbody{display:table-row-group}"
    "td,th{display:table-cell;vertical-align:inherit}img,br{display:inline-block}img{max-width:100%}span,b,a{display:inline}"
    "a{color:#2f76a3;text-decoration:underline}";

struct Type {  // what litehtml calls a font
  int size;
  bool bold, underlined;
};
struct Mark {  // one thing that the page shows; y runs down
  Rect at;
  Colour colour;
  std::string text;
  Type type{};
  Picture picture;
};
Colour colour(web_color c) { return {c.red, c.green, c.blue, c.alpha}; }
Rect rect(const position& p) { return {double(p.x), double(p.y), double(p.width), double(p.height)}; }
}  // namespace

// The page is laid out and recorded once; drawing replays the record.
struct HtmlView::Document : Node, document_container {
  std::vector<Mark> marks;
  std::map<std::array<int, 3>, Type> types;
  std::string words;
  std::map<std::string, Picture> pictures;
  Fetch fetch;
  context styles;
  document::ptr page;
  int width;
  Timer layoutDue;        // runs when pictures have arrived since the last layout
  bool tooLarge = false;  // something is over these limits
  static constexpr int LargestLetters = 96, MostTablesInTables = 3, MostPieces = 40'000, MostMarks = 50'000;
  static constexpr double MostGlyphPixels = 8e6;

  Document(int w, const std::string& html, Fetch from) : fetch(std::move(from)), width(w) {
    styles.load_master_stylesheet(Sheet);
    if (auto harmless = harmlessPage(html)) page = document::createFromUTF8(harmless->c_str(), this, &styles);
    if (page && (piecesOf(*page->root()) > MostPieces || tooLarge)) page = nullptr;
    if (page) layOut();
  }

  void layOut() {
    marks.clear();
    words.clear();
    page->render(width);
    size = {double(width), std::max(1., double(page->height()))};
    position all(0, 0, width, page->height());
    page->draw(0, 0, 0, &all);
    if (tooLarge || glyphPixels() > MostGlyphPixels) page = nullptr, marks.clear();
  }

  int piecesOf(const element& one, int tables = 0) {  // elements, words, Chinese characters and spaces
    // The layout library tries a table and an inline block at several widths, each time with all they hold.
    if (one.get_display() == display_table || one.get_display() == display_inline_block) ++tables;
    int pieces = 1, children = int(one.get_children_count());
    tooLarge = tooLarge || (tables > MostTablesInTables && children > 0);
    for (int i = 0; i < children; ++i) pieces += piecesOf(*one.get_child(i), tables);
    return pieces;
  }

  void show(Mark&& mark) {
    tooLarge = tooLarge || marks.size() == MostMarks;
    if (!tooLarge) marks.push_back(std::move(mark));
  }

  double glyphPixels() const {  // pixels to render: each character once for each size
    std::set<std::pair<char32_t, int>> glyphs;
    double pixels = 0;
    for (auto& m : marks)
      for (std::string_view rest = m.text; !rest.empty();)
        if (glyphs.emplace(nextSign(rest), m.type.size).second) pixels += double(m.type.size) * m.type.size;
    return pixels;
  }

  double partInView(const Rect& r) const {
    double from = parent()->pos.y + r.y, to = from + r.h;
    return std::clamp((std::min(to, parent()->parent()->height()) - std::max(from, 0.)) / std::max(r.h, 1.), 0., 1.);
  }

  void draw(Painter& p) const override {
    for (auto& m : marks) {
      Rect r{m.at.x, size.h - m.at.y - m.at.h, m.at.w, m.at.h};
      double seen = partInView(r);
      if (seen == 0) continue;
      // A line that leaves the view fades: what a cut would leave of it looks like dirt.
      Colour ink{m.colour.r, m.colour.g, m.colour.b, uint8_t(m.colour.a * seen * seen)};
      if (m.picture)
        p.picture(m.picture, r);
      else if (m.text.empty())
        p.fill(r, m.colour);
      else
        p.text(m.text, {.points = double(m.type.size), .colour = ink, .bold = m.type.bold}, r, Left, false);
      if (m.type.underlined) p.fill({r.x, r.y + r.h * .12, r.w, 1.5}, m.colour);
    }
  }

  uint_ptr create_font(const char*, int points, int weight, font_style, unsigned decoration, font_metrics* m) override {
    tooLarge = tooLarge || points > LargestLetters;
    points = std::clamp(points, 1, LargestLetters);
    Type type{points, weight >= 600, (decoration & font_decoration_underline) != 0};
    m->height = int(std::ceil(points * Font::Line));
    m->descent = int(std::lround(points * (Font::Line / 2 - Font::Base)));
    m->ascent = m->height - m->descent;
    m->x_height = points / 2;
    return reinterpret_cast<uint_ptr>(&(types[{points, type.bold, type.underlined}] = type));
  }
  static const Type& typeOf(uint_ptr font) { return *reinterpret_cast<const Type*>(font); }
  int text_width(const char* text, uint_ptr font) override {
    return int(std::ceil(textWidth(text, typeOf(font).size, typeOf(font).bold)));
  }
  void draw_text(uint_ptr, const char* text, uint_ptr font, web_color c, const position& at) override {
    show({rect(at), colour(c), text, typeOf(font), {}});
    words += text;
  }
  // Closing signs stay with the word before them, opening ones with the word behind.
  void split_text(const char* text, const std::function<void(const char*)>& word,
                  const std::function<void(const char*)>& space) override {
    std::string now;
    bool open = false;
    auto end = [&] {
      if (!now.empty()) word(now.c_str());
      now.clear();
    };
    for (std::string_view rest = text; !rest.empty();) {
      std::string_view before = rest;
      char32_t sign = nextSign(rest);
      std::string one(before.substr(0, before.size() - rest.size()));
      if (sign <= ' ') {
        end();
        space(one.c_str());
        continue;
      }
      bool latin = sign < 0x2e80 && sign != 0x201c && sign != 0x2018;
      bool joins = latin ? !now.empty() && uint8_t(now.back()) < 0x80 : false;
      if (!open && !joins && !closesLine(sign)) end();
      now += one;
      open = opensLine(sign);
    }
    end();
  }

  void draw_list_marker(uint_ptr, const list_marker& m) override {
    show({rect(m.pos), colour(m.color), "•", {std::clamp(m.pos.height * 2, 1, LargestLetters), true, false}, {}});
  }
  void get_image_size(const char* source, const char*, litehtml::size& into) override {
    Size s = pictures[source].size();
    into.width = int(s.w);
    into.height = int(s.h);
  }
  void draw_background(uint_ptr, const background_paint& b) override {
    Rect at{double(b.position_x), double(b.position_y), double(b.image_size.width), double(b.image_size.height)};
    if (auto picture = pictures[b.image])
      show({at, White, {}, {}, picture});
    else if (b.image.empty() && b.color.alpha)
      show({rect(b.clip_box), colour(b.color), {}, {}, {}});
  }
  void draw_borders(uint_ptr, const borders& b, const position& p, bool) override {
    auto edge = [&](const border& one, int x, int y, int w, int h) {
      if (one.width > 0 && one.style != border_style_none && one.style != border_style_hidden)
        show({{double(x), double(y), double(w), double(h)}, colour(one.color), {}, {}, {}});
    };
    edge(b.top, p.x, p.y, p.width, b.top.width);
    edge(b.bottom, p.x, p.y + p.height - b.bottom.width, p.width, b.bottom.width);
    edge(b.left, p.x, p.y, b.left.width, p.height);
    edge(b.right, p.x + p.width - b.right.width, p.y, b.right.width, p.height);
  }
  void on_anchor_click(const char*, const element::ptr&) override {}
  void get_client_rect(position& p) const override { p = {0, 0, width, 550}; }
  void get_media_features(media_features& m) const override {
    m.type = media_type_screen;
    m.width = m.device_width = width;
    m.height = m.device_height = 550;
  }
  int pt_to_px(int points) const override { return points * 4 / 3; }
  int get_default_font_size() const override { return 24; }
  const char* get_default_font_name() const override { return "sans-serif"; }
  void get_language(std::string& language, std::string& culture) const override { language = "zh", culture = ""; }
  std::shared_ptr<element> create_element(const char*, const string_map&, const std::shared_ptr<document>&) override {
    return nullptr;
  }
  void delete_font(uint_ptr) override {}
  void load_image(const char* source, const char*, bool) override {
    auto [picture, unknown] = pictures.try_emplace(source);
    if (!unknown) return;
    if (!fetch && staysInside(source)) picture->second = source;
    if (!fetch) return;
    fetch(source, bind([this, &shown = picture->second](Picture arrived) {
            shown = arrived;
            if (!page || layoutDue.running()) return;
            layoutDue.after(.1, [this] {  // once for all that arrive together: a long page takes a second
              layOut();
              static_cast<HtmlView&>(*parent()->parent()).setLength(size.h);
            });
          }));
  }
  void set_caption(const char*) override {}
  void set_base_url(const char*) override {}
  void link(const std::shared_ptr<document>&, const element::ptr&) override {}
  void set_cursor(const char*) override {}
  void transform_text(std::string&, text_transform) override {}
  void import_css(std::string&, const std::string&, std::string&) override {}
  void set_clip(const position&, const border_radiuses&, bool, bool) override {}
  void del_clip() override {}
};

HtmlView::HtmlView(Size view, const std::string& html, Fetch fetch)
    : Scroller(view),
      document_(content.add<Document>(at(0, 0, BottomLeft), int(view.w - ScrollThumb::Margin), html, std::move(fetch))) {
  add<ScrollThumb>(*this);
  setLength(document_.size.h);
}
HtmlView::~HtmlView() = default;

bool HtmlView::good() const { return document_.page != nullptr; }

std::string_view HtmlView::reads() const { return document_.words; }

void HtmlView::tappedAt(Point p) {
  if (!document_.page) return;
  int x = int(p.x), y = int(document_.size.h - p.y);
  for (auto one = document_.page->root()->get_element_by_point(x, y, x, y); one; one = one->parent())
    if (auto* address = one->get_attr("href"); address && linked) return linked(address);
}
