#include "floor/app/Canvas.h"

#define GL_GLEXT_PROTOTYPES
#include <SDL_opengl.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <string_view>
#include <utility>

#include "floor/base/Log.h"
#include "floor/draw/Changes.h"

static const char* const Corners = R"(#version 120
attribute vec2 place; attribute vec2 page; attribute vec4 colour; attribute float grey;
uniform vec4 stage; varying vec2 at; varying vec4 tone; varying float dull;
void main() {
  gl_Position = vec4(place.x * stage.x - 1.0, place.y * stage.y - 1.0, 0.0, 1.0);
  at = page * stage.zw; tone = colour; dull = grey; })";
static const char* const Pixels = R"(#version 120
uniform sampler2D atlas; uniform float opacity; varying vec2 at; varying vec4 tone; varying float dull;
void main() {
  vec4 c = texture2D(atlas, at) * tone;
  c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), dull);
  gl_FragColor = c * opacity; })";

static unsigned compiled(unsigned kind, const char* text) {
  unsigned shader = glCreateShader(kind);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  int good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (!good) {
    char why[400] = {};
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    say("Canvas", why);
  }
  return shader;
}

// Mesa's software renderer shows a frame by copying it, so its buffer still holds that frame. A graphics chip promises nothing.
static bool drawsInSoftware() {
  auto* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return renderer && std::string_view(renderer).starts_with("llvmpipe");
}

Canvas::Canvas() { forget(); }

void Canvas::forget() {
  program_ = glCreateProgram();
  glAttachShader(program_, compiled(GL_VERTEX_SHADER, Corners));
  glAttachShader(program_, compiled(GL_FRAGMENT_SHADER, Pixels));
  const char* names[] = {"place", "page", "colour", "grey"};
  for (unsigned i = 0; i < 4; ++i) glBindAttribLocation(program_, i, names[i]);
  glLinkProgram(program_);
  glUseProgram(program_);
  stage_ = glGetUniformLocation(program_, "stage");
  opacity_ = glGetUniformLocation(program_, "opacity");
  glGenBuffers(1, &buffer_);
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  for (unsigned i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glClearColor(.04f, .18f, .17f, 1);
  pages_.clear();
  Atlas::the().empty();
  sheet_ = 0;
  place_ = {};
  windowKeepsPixels_ = drawsInSoftware();
}

static void sample(int how) {
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, how);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, how);
  for (unsigned side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
}

// A texture is as high as its page is filled, in steps: what lies empty would cost memory and a slow start.
void Canvas::grow(Texture& texture, int filled) {
  static constexpr int Step = 128;
  Texture old = std::exchange(texture, {0, (filled + Step - 1) / Step * Step});
  glGenTextures(1, &texture.name);
  glBindTexture(GL_TEXTURE_2D, texture.name);
  sample(GL_LINEAR);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, Atlas::Width, texture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  if (!old.name) return;
  unsigned source = 0;
  glGenFramebuffers(1, &source);
  glBindFramebuffer(GL_FRAMEBUFFER, source);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, old.name, 0);
  glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, Atlas::Width, old.height);
  glDeleteFramebuffers(1, &source);
  glDeleteTextures(1, &old.name);
}

void Canvas::textures() {
  Atlas& atlas = Atlas::the();
  if (std::exchange(era_, atlas.era()) != atlas.era()) {
    for (auto& texture : pages_) glDeleteTextures(1, &texture.name);
    pages_.clear();
  }
  pages_.resize(atlas.pages().size());
  for (std::size_t i = 0; i < pages_.size(); ++i) {
    Atlas::Page& page = atlas.pages()[i];
    if (page.fresh.empty()) continue;
    if (page.filled() > pages_[i].height) grow(pages_[i], page.filled());
    glBindTexture(GL_TEXTURE_2D, pages_[i].name);
    for (auto& [x, y, image] : std::exchange(page.fresh, {}))
      glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, image->w, image->h, GL_RGBA, GL_UNSIGNED_BYTE, image->pixels.data());
  }
}

void Canvas::send(const Frame& frame, double opacity) {
  if (frame.corners.empty() || opacity <= 0) return;
  glUniform1f(opacity_, float(opacity));
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(frame.corners.size() * sizeof(Corner)), frame.corners.data(), GL_STREAM_DRAW);
  auto field = [](unsigned i, int count, unsigned type, bool whole, std::size_t at) {
    glVertexAttribPointer(i, count, type, whole, sizeof(Corner), reinterpret_cast<const void*>(at));
  };
  field(0, 2, GL_FLOAT, false, offsetof(Corner, x));
  field(1, 2, GL_FLOAT, false, offsetof(Corner, u));
  field(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, colour));
  field(3, 1, GL_FLOAT, false, offsetof(Corner, grey));
  for (std::size_t r = 0; r < frame.runs.size(); ++r) {
    std::size_t first = frame.runs[r].first, end = r + 1 < frame.runs.size() ? frame.runs[r + 1].first : frame.corners.size();
    auto [name, height] = pages_[std::size_t(frame.runs[r].page)];
    glBindTexture(GL_TEXTURE_2D, name);
    glUniform4f(stage_, float(2 / Screen.w), float(2 / Screen.h), 1.f / Atlas::Width, 1.f / float(height));
    glDrawArrays(GL_TRIANGLES, int(first), int(end - first));
  }
}

void Canvas::resizeSheet(int width, int height) {
  if (!sheet_) {
    glGenFramebuffers(1, &sheet_);
    glGenTextures(1, &sheetPixels_);
  }
  glBindTexture(GL_TEXTURE_2D, sheetPixels_);
  sample(GL_NEAREST);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glBindFramebuffer(GL_FRAMEBUFFER, sheet_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, sheetPixels_, 0);
}

void Canvas::drawChanges(const Frame& below, const Frame& above, double fade) {
  glViewport(int(place_.x), int(place_.y), int(place_.w), int(place_.h));
  if (last_.era != above.era) glClear(GL_COLOR_BUFFER_BIT);  // the bars
  glEnable(GL_SCISSOR_TEST);
  double sx = place_.w / Screen.w, sy = place_.h / Screen.h;
  for (auto& part : fade > 0 || faded_ ? std::vector{Rect{0, 0, Screen.w, Screen.h}} : changes(last_, above)) {
    int x = int(std::floor(place_.x + part.x * sx)) - 1, y = int(std::floor(place_.y + part.y * sy)) - 1;
    glScissor(x, y, int(std::ceil(part.w * sx)) + 3, int(std::ceil(part.h * sy)) + 3);
    glClear(GL_COLOR_BUFFER_BIT);
    send(below, 1);
    send(above, 1 - fade);
  }
  glDisable(GL_SCISSOR_TEST);
  last_ = above;
  faded_ = fade > 0;
}

void Canvas::draw(const Frame& below, const Frame& above, double fade, const Rect& place) {
  int width = int(place.w + 2 * place.x), height = int(place.h + 2 * place.y);
  if (std::exchange(place_, place) != place) {
    last_ = {};
    if (!windowKeepsPixels_) resizeSheet(width, height);
  }
  textures();
  glBindFramebuffer(GL_FRAMEBUFFER, sheet_);
  drawChanges(below, above, fade);
  if (!sheet_) return;
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}
