#include "floor/draw/Font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "floor/base/Log.h"

struct Font::Inside {
  FT_Library library = nullptr;
  FT_Face faces[2] = {};
  std::vector<float> widths[2];  // cache for Chinese and emoji; negative: not measured yet
  std::unordered_map<uint64_t, Glyph> glyphs;
  unsigned era = 0;
  double sx = 1, sy = 1;
  std::optional<FT_Face> symbols;       // opened for the first sign that the main font lacks
  FT_Face faceOf(char32_t, bool bold);  // none: the sign is left out
};

namespace {
// Glyphs are read as they are needed. FreeType by itself maps the file, and half of its 20 MB soon counts as our memory.
FT_Face openFile(FT_Library library, const char* name, int index) {
  std::FILE* file = std::fopen(name, "rb");
  if (!file) return nullptr;
  std::fseek(file, 0, SEEK_END);
  auto* stream = new FT_StreamRec{};
  stream->size = static_cast<unsigned long>(std::ftell(file));
  stream->descriptor.pointer = file;
  stream->read = [](FT_Stream from, unsigned long offset, unsigned char* into, unsigned long count) -> unsigned long {
    if (count == 0) return offset > from->size;  // a seek; 0 means success
    auto* source = static_cast<std::FILE*>(from->descriptor.pointer);
    return std::fseek(source, long(offset), SEEK_SET) ? 0 : std::fread(into, 1, count, source);
  };
  stream->close = [](FT_Stream done) {
    std::fclose(static_cast<std::FILE*>(done->descriptor.pointer));
    delete done;
  };
  FT_Open_Args source{};
  source.flags = FT_OPEN_STREAM;
  source.stream = stream;
  FT_Face face = nullptr;
  return FT_Open_Face(library, &source, index, &face) ? nullptr : face;
}

// A phone ships the file and names it; elsewhere the system knows where it lies.
FT_Face openFace(FT_Library library, const char* setting, const char* name) {
  const char* shipped = std::getenv(setting);
  FT_Face face = shipped ? openFile(library, shipped, 0) : nullptr;
  if (face) return face;
  FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(name));
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  if (FcPattern* found = FcFontMatch(nullptr, wanted, &result)) {
    FcChar8* file = nullptr;
    int index = 0;
    FcPatternGetInteger(found, FC_INDEX, 0, &index);
    if (FcPatternGetString(found, FC_FILE, 0, &file) == FcResultMatch)
      face = openFile(library, reinterpret_cast<char*>(file), index);
    FcPatternDestroy(found);
  }
  FcPatternDestroy(wanted);
  if (!face) sayOnce("Font", "not found:", name);
  return face;
}
}  // namespace

Font& Font::the() {
  static Font font;
  return font;
}

Font::Font() : in_(new Inside) {
  FT_Init_FreeType(&in_->library);
  in_->faces[0] = openFace(in_->library, "QINGLAN_FONT", "Noto Sans CJK SC:regular");
  in_->faces[1] = openFace(in_->library, "QINGLAN_FONT_BOLD", "Noto Sans CJK SC:bold");
  for (auto& widths : in_->widths) widths.assign(0x20000, -1);
}

static bool shapesNeighbour(char32_t sign) {  // joiners, variation selectors and skin tones have no picture of their own
  return sign == 0x200d || (sign >= 0xfe00 && sign <= 0xfe0f) || (sign >= 0x1f3fb && sign <= 0x1f3ff);
}

FT_Face Font::Inside::faceOf(char32_t sign, bool bold) {
  if (shapesNeighbour(sign)) return nullptr;
  if (faces[bold] && FT_Get_Char_Index(faces[bold], sign)) return faces[bold];
  if (!symbols) symbols = openFace(library, "QINGLAN_FONT_SYMBOLS", "Symbola");
  return *symbols && FT_Get_Char_Index(*symbols, sign) ? *symbols : nullptr;
}

static float advanceOf(FT_Face face, char32_t sign) {
  if (!face || FT_Load_Char(face, sign, FT_LOAD_NO_SCALE | FT_LOAD_NO_BITMAP)) return 0;
  return float(face->glyph->metrics.horiAdvance) / float(face->units_per_EM);
}

double Font::advance(char32_t sign, bool bold) {
  if (sign == '\n') return 0;
  float* known = sign < in_->widths[bold].size() ? &in_->widths[bold][sign] : nullptr;
  if (known && *known >= 0) return *known;
  float width = advanceOf(in_->faceOf(sign, bold), sign);
  if (known) *known = width;
  return width;
}

double Font::advanceIn(const std::string& otherFont, char32_t sign) {
  FT_Face face = openFile(in_->library, otherFont.c_str(), 0);
  double width = advanceOf(face, sign);
  FT_Done_Face(face);
  return width;
}

void Font::scale(double x, double y) {
  if (x == in_->sx && y == in_->sy) return;
  in_->sx = x;
  in_->sy = y;
  in_->glyphs.clear();
}

const Glyph& Font::glyph(char32_t sign, double points, bool bold, int outline) {
  if (in_->era != Atlas::the().era()) {
    in_->glyphs.clear();
    in_->era = Atlas::the().era();
  }
  uint64_t key = sign | uint64_t(std::lround(points * 4)) << 21 | uint64_t(outline) << 40 | uint64_t(bold) << 48;
  auto [at, fresh] = in_->glyphs.try_emplace(key);
  Glyph& g = at->second;
  FT_Face face = fresh ? in_->faceOf(sign, bold) : nullptr;
  if (!face) return g;
  FT_Set_Char_Size(face, FT_F26Dot6(std::lround(points * in_->sx * 64)), FT_F26Dot6(std::lround(points * in_->sy * 64)), 72, 72);
  FT_Glyph shape = nullptr;
  if (FT_Load_Char(face, sign, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(face->glyph, &shape)) return g;
  if (outline) {
    FT_Stroker stroker;
    FT_Stroker_New(in_->library, &stroker);
    FT_Stroker_Set(stroker, FT_Fixed(std::lround(outline * in_->sy * 32)), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND,
                   0);
    FT_Glyph_Stroke(&shape, stroker, 1);
    FT_Stroker_Done(stroker);
  }
  if (!FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, 1)) {
    auto bitmap = reinterpret_cast<FT_BitmapGlyph>(shape);
    Image image(int(bitmap->bitmap.width), int(bitmap->bitmap.rows));
    for (int y = 0; y < image.h; ++y)
      for (int x = 0; x < image.w; ++x) image.row(y)[x] = bitmap->bitmap.buffer[y * bitmap->bitmap.pitch + x] * 0x01010101u;
    if (image) g = {Atlas::the().put(image), bitmap->left, bitmap->top};
  }
  FT_Done_Glyph(shape);
  return g;
}

bool closesLine(char32_t sign) {
  return std::u32string_view(U"，。！？、；：）》】」』”’…·,.!?;:)%").find(sign) != std::u32string_view::npos;
}
bool opensLine(char32_t sign) { return std::u32string_view(U"（《【「『“‘(").find(sign) != std::u32string_view::npos; }

double textWidth(std::string_view text, double points, bool bold) { return textSize(text, points, bold, 0).w; }

std::string_view nextLine(std::string_view& rest, double points, bool bold, double width, double* measured) {
  std::string_view all = rest, look = rest, wordRest;  // wordRest: from the word that may have to move down
  double at = 0, wordAt = 0;
  while (!look.empty()) {
    std::string_view before = look;
    char32_t sign = nextSign(look);
    if (sign == '\n') {
      rest = look;
      *measured = at;
      return all.substr(0, all.size() - before.size());
    }
    double wide = Font::the().advance(sign, bold) * points;
    bool letter = sign > ' ' && sign < 0x2e80;
    if (width > 0 && at + wide > width + .01 && at > 0 && !closesLine(sign)) {
      bool moveWord = letter && wordAt > 0;
      rest = moveWord ? wordRest : before;
      *measured = moveWord ? wordAt : at;
      return all.substr(0, all.size() - rest.size());
    }
    at += wide;
    if (!letter) wordRest = look, wordAt = at;
  }
  rest = {};
  *measured = at;
  return all;
}

Size textSize(std::string_view text, double points, bool bold, double width) {
  Size size{0, text.empty() ? Font::Line * points : 0};
  while (!text.empty()) {
    double wide = 0;
    std::string_view before = text;
    nextLine(text, points, bold, width, &wide);
    size.w = std::max(size.w, wide);
    size.h += Font::Line * points;
    if (text.size() == before.size()) break;
  }
  return size;
}
