/*
 * Draws a table's players at fixed places, joins each two of them by a line with their distance,
 * and adds names and addresses. onShowGPS rebuilds the picture when the user ids by chair differ
 * from those in m_OldUserFlg. It adds the lines first, so that the heads lie over them. Addresses
 * come later by web request and replace a placeholder.
 */
#include "plaza/table/view/GameUserInfoLayer.h"

#include <cmath>
#include <numbers>

#include "client/Profile.h"
#include "client/Text.h"
#include "floor/widget/LabelRow.h"
#include "plaza/media/view/HeadImage.h"
#include "plaza/station/Stations.h"

static constexpr Strip Figures{"ui/num_distance", {17, 26}, '0'};
static constexpr double HeadSide = 85, AddressWidth = 170;

struct GameUserInfoLayer::Seat {
  Point head;
  enum { Below, Beside, Before } words;
};

// By chair, the same on every player's screen.
const std::vector<GameUserInfoLayer::Seat>& GameUserInfoLayer::layout(std::size_t seats) {
  constexpr auto Below = Seat::Below, Beside = Seat::Beside, Before = Seat::Before;
  static const std::vector<Seat> Layouts[MostSeats]{
      {{{180, 220}, Below}},
      {{{180, 360}, Below}, {{820, 360}, Below}},
      {{{200, 200}, Below}, {{800, 200}, Below}, {{500, 500}, Beside}},
      {{{500, 530}, Beside}, {{150, 330}, Below}, {{500, 130}, Beside}, {{850, 330}, Below}},
      {{{310, 530}, Before}, {{140, 310}, Below}, {{500, 130}, Beside}, {{860, 310}, Below}, {{690, 530}, Beside}}};
  // seats must be from 1 to MostSeats. The list returned has that many entries, so a seat's index
  // is its chair.
  return Layouts[seats - 1];
}

// How far along its line a distance is written: in the middle, unless other lines or distances are there.
static double tagAlong(std::size_t seats, std::size_t from, std::size_t to) {
  if (seats < 4 || to != from + 2) return .5;
  return seats == 4 ? .3 : from == 0 ? .66 : from == 2 ? .34 : .5;
}

GameUserInfoLayer::GameUserInfoLayer(const SeatedUsers& users)
    : Dialog({.frame = "ui/gps_panel", .title = "ui/dialog_distance", .at = {667, 364}}), drawing_(frame.add<Node>()) {
  onShowGPS(users);
}

void GameUserInfoLayer::onShowGPS(const SeatedUsers& users) {
  std::vector<uint32_t> ids;
  for (auto* user : users) ids.push_back(user ? user->dwUserID : 0);
  // exchange stores the new ids and returns the old ones. An empty chair counts as 0, so somebody
  // leaving also causes a redraw.
  if (std::exchange(m_OldUserFlg, ids) == ids) return;
  drawing_.clear();
  auto& seats = layout(users.size());
  for (std::size_t i = 0; i < seats.size(); ++i)
    for (std::size_t j = i + 1; j < seats.size(); ++j)
      drawLine(seats[i].head, seats[j].head, distanceBetween(users[i], users[j]), tagAlong(seats.size(), i, j));
  for (std::size_t chair = 0; chair < seats.size(); ++chair) createFaceItem(seats[chair], users[chair]);
  if (anyPairNear(users)) drawing_.add<Sprite>(at(500, 60), "ui/gps_warning");
}

void GameUserInfoLayer::drawLine(Point from, Point to, std::optional<double> metres, double tagAt) {
  std::string style = !metres ? "0" : *metres < NearDistance ? "1" : "2";
  Point way = to - from, middle = (from + to) * .5;
  double angle = -std::atan2(way.y, way.x) * 180 / std::numbers::pi;
  // Half of the shortening falls to each end and leaves room for the heads: chairs 1 and 3 of four
  // are 700 apart and get a line of 600.
  double length = std::hypot(way.x, way.y) - (way.x != 0 && way.y != 0 ? 110 : 100);
  drawing_.add<Sprite>(at(middle), Picture("ui/gps_line_" + style), Size{length, 5}).rotation = angle;
  auto& plate = drawing_.add<Sprite>(at(from + way * tagAt).above(1), "ui/gps_tag_" + style);
  if (metres) fitWidth(plate.add<Digits>(at(plate.middle()), Figures, distanceFigure(*metres)), plate.width() - 16);
}

static void onLoadAddress(const ClientUserItem& user, Label& label) {
  // Without a usable position the label keeps its placeholder; the negated comparison also turns
  // away NaN.
  if (!(user.dGlobalPosLat > .0001) || user.dGlobalPosLng == 0) return;
  auto show = [&label](const funex::WebResult& answer) {
    auto address = answer.Data["Address"].text();
    if (!answer.Result || address.empty()) return;
    // One letter before six Chinese characters makes 19 bytes: the cut goes from 18 back to 16,
    // where the sixth character starts, and keeps the letter and five characters.
    auto cut = std::min<std::size_t>(18, address.size());                            // six Chinese characters
    while (cut > 0 && cut < address.size() && (address[cut] & 0xC0) == 0x80) --cut;  // never inside a character
    label.text = cutToWidth(address.substr(0, cut), AddressWidth, label.points);
  };
  funex::onHttpJsionTable(stationService(appdf.StationHost, "getaddress", user.dGlobalPosLat, user.dGlobalPosLng),
                          label.bind(show));
}

void GameUserInfoLayer::createFaceItem(const Seat& seat, const ClientUserItem* user) {
  if (!user) return void(drawing_.add<Sprite>(at(seat.head), Picture("ui/head_empty"), Size{HeadSide + 10, HeadSide + 10}));
  drawing_.add<HeadImage>(at(seat.head), *user, HeadSide, HeadImage::Round);
  // Chairs 0 and 4 of five are level, so their words point outwards, ending at 248 and starting at
  // 752, and leave the line between them free.
  auto line = [&](double below, double beside) {
    if (seat.words == Seat::Before) return at(seat.head + Point{-62, beside}, Right);
    return seat.words == Seat::Below ? at(seat.head + Point{0, below}) : at(seat.head + Point{62, beside}, Left);
  };
  drawing_.add<Label>(line(-72, 22), cutToWidth(user->szNickName, 200, 26), 26, LightText).strong();
  auto& address = drawing_.add<LabelRow>(line(-108, -22), 4);
  address.put<Sprite>("ui/gps_mark");
  onLoadAddress(*user, address.label("未获取", 24, GoldText));
}
