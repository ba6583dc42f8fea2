// Turns the node tree into one list of vertices. If the list equals the last one, nothing needs drawing.
#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "floor/base/Geometry.h"
#include "floor/draw/Picture.h"
#include "floor/stage/Node.h"

struct Corner {
  float x, y, u, v;  // x, y on the stage; u, v in pixels of the atlas page
  uint32_t colour;   // multiplied by its alpha
  float grey;
  bool operator==(const Corner&) const = default;
};
struct Frame {  // triangles, in runs that each use one page of the atlas
  struct Run {
    int page;
    std::size_t first;
    bool operator==(const Run&) const = default;
  };
  std::vector<Corner> corners;
  std::vector<Run> runs;
  unsigned era = 0;
  bool operator==(const Frame&) const = default;
};

struct Writing {  // how a text looks
  double points = 24;
  Colour colour = White;
  bool bold = false;
  int outline = 0;
  Colour outlineColour{20, 70, 63, 255};
};

class Painter {
 public:
  explicit Painter(Frame& into, Point pixelsPerUnit = {1, 1});
  void tree(Node&);

  // For a node that draws itself, in its own units.
  void greyed() { look_.grey = true; }  // from now on, with all its children
  void picture(const Picture&, Rect, Caps = {});
  void fill(Rect, Colour);
  void dimmed(const Picture&, Rect);                                  // darkens the picture's own shape
  void wedge(const Picture&, Rect, double part);                      // clockwise from the top
  void cutOut(const Picture&, Rect, std::span<const Point> outline);  // the part inside a convex outline
  struct Edge {
    std::span<const Point> outline;
    double alpha;
  };
  void blend(Edge from, Edge to, Colour);  // between two outlines of equally many points
  void text(std::string_view, const Writing&, Rect, Point align, bool wraps = true);
  void text(std::string_view s, double points, Colour c, Rect r, Point align) {
    text(s, Writing{.points = points, .colour = c}, r, align);
  }

 private:
  struct Vertex {
    double x, y, u, v, alpha = 1;
  };
  struct Look {
    Affine at;
    double r = 1, g = 1, b = 1, a = 1;
    bool grey = false;
    Rect clip{-1e6, -1e6, 2e6, 2e6};
  };
  Atlas::Slot white() const;
  void quad(const Atlas::Slot&, Rect on, Rect from, Colour = White, bool crisp = false);
  void polygon(int page, std::span<const Vertex>, Colour);  // convex
  void line(std::string_view, const Writing&, double x, double base, int outline, Colour);

  Frame& frame_;
  Point scale_;
  Look look_;
};
