// A simple page of text, tables, pictures and links, scrolled.
#pragma once
#include <functional>
#include <string>

#include "floor/draw/Picture.h"
#include "floor/widget/Scroller.h"

struct HtmlView : Scroller {
  using Fetch = std::function<void(const std::string& source, Reply<Picture> arrived)>;
  HtmlView(Size, const std::string& html, Fetch = {});  // without Fetch, the page shows the client's own pictures
  ~HtmlView() override;
  bool good() const;  // false: the page cannot be shown
  std::function<void(const std::string& address)> linked;

 protected:
  void tappedAt(Point) override;
  std::string_view reads() const override;

 private:
  struct Document;
  Document& document_;
};
