/*
 * Shows one set of game rules from a packed file in an HtmlView on a light ground.
 */
#include "floor/store/Files.h"
#include "floor/widget/HtmlView.h"
#include "floor/widget/Sprite.h"
#include "tests/gallery/Gallery.h"

static Exhibit rules{"rules", "floor/widget/HtmlView.cpp", [](Driver& run) {
                       auto& scene = run.show<Scene>();
                       scene.add<Fill>(Middle, Colour{255, 252, 242, 255});
                       auto text = readFile(findFile("info/rule_help_57.vert")).value_or("");
                       // Skips the first 7 characters and stops before the last "lxend"; the min
                       // keeps substr from throwing on a shorter text.
                       scene.add<HtmlView>(Middle, Size{1020, 700},
                                           text.substr(std::min<std::size_t>(7, text.size()), text.rfind("lxend") - 7));
                     }};
