/*
 * Lays out twenty head images in two rows, ten faces for each gender, with both frame shapes in
 * each row.
 */
#include "client/df.h"
#include "floor/widget/Sprite.h"
#include "plaza/media/view/HeadImage.h"
#include "tests/gallery/Gallery.h"

static Exhibit heads{"heads", "plaza/media/view/HeadImage.cpp", [](Driver& run) {
                       auto& scene = run.show<Scene>();
                       scene.add<Sprite>(Middle, "ui/page");
                       for (int i = 0; i < 20; ++i) {
                         HeadOwner owner;
                         owner.dwUserID = 1;
                         owner.cbGender = i < 10 ? df::GENDER_MANKIND : df::GENDER_FEMALE;
                         owner.wFaceID = uint16_t(i % 10);
                         // Groups of five alternate: 0 to 4 and 10 to 14 are square at 102, 5 to 9
                         // and 15 to 19 round at 85.
                         bool round = i / 5 % 2;
                         scene.add<HeadImage>(at(100 + i % 10 * 126, i < 10 ? 480 : 300), owner, round ? 85 : 102,
                                              round ? HeadImage::Round : HeadImage::Square);
                       }
                     }};
