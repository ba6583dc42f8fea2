#include "plaza/station/view/CStationConfirm.h"

#include <algorithm>

#include "client/Profile.h"
#include "client/Text.h"
#include "client/df.h"
#include "floor/widget/Button.h"
#include "floor/widget/LabelRow.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/view/ClientScene.h"

using funex::WebResult;

static const std::vector<Station> DEF_INFO{{2000, "青岚"}, {1000, "棋舟"}, {2004, "远山"}};  // when no list can be had
static constexpr std::size_t CellsInView = 3;
static constexpr Size CellSize{312, 350};

struct CStationConfirm::Cell : Node {
  struct Item {
    Station station = {};  // without a number: the filler
    bool selected = false;
  };
  Sprite& card = add<Sprite>(at(156, 175));
  Sprite& map = add<Sprite>(at(156, 222));
  Sprite& mark = add<Sprite>(at(156, 66));
  Label& name = add<Label>(at(156, 70), "", 32).strong();

  void fill(const Item& item) {
    auto& station = item.station;
    std::string state = item.selected ? "1" : "0", own = "gpslist/map_" + std::to_string(station.id) + "_0";
    card.picture = "gpslist/map_bg_" + state;
    map.picture = Picture::exists(own) ? own : "gpslist/map_0";
    mark.picture = "gpslist/cbt_select_" + state;
    mark.scale = {.9, .9};
    mark.visible = station.id != 0;
    name.text = station.id ? cutToWidth(station.name, 200, name.points) : "敬请期待";
    name.colour = !station.id ? HintInk : item.selected ? AmberInk : StrongInk;
  }
};

CStationConfirm::CStationConfirm(ChoiceArgs args)
    : Dialog({.frame = "gpslist/station_bg",
              .title = "gpslist/station_title",
              .at = {667, 360},
              .close = BT_CLOSE,
              .outsideCloses = true}),
      onStationResult_(std::move(args.done)) {
  double middle = frame.width() / 2;
  auto& line = frame.add<LabelRow>(at(middle, 510), 12);
  flag_ = &line.put<Sprite>("gpslist/flg_address");
  flag_->visible = false;
  address_ = &line.label("获取地理位置失败。请检查您的手机GPS设置。", 26, Ink);
  config_ = &line.put<Button>("gpslist/bt_gpsconfig", GPSHelp::OpenGpsSetting);
  config_->tag = BT_CONFIG;
  config_->visible = !GPSHelp::isValidTudeValue();

  list_ = &frame.add<List<Cell>>(at(middle, 288), Size{CellSize.w * CellsInView, CellSize.h}, CellSize.w, Scroller::Across);
  list_->tapped = [this](const Cell::Item& cell) { onStationIDComfirm(cell.station.id); };
  auto& tip = frame.add<LabelRow>(at(middle, 72));
  tip.label("温馨提示：", 24, CaptionInk).strong();
  tip.label("选择更加接近您的地区，能更好的为您提供适合的游戏！", 24, CaptionInk);
}

void CStationConfirm::opened() {
  if (!GPSHelp::isValidTudeValue()) return onFlushGPS();
  onLoadStationAddress();
  df::STATION_INFO.empty() ? onReLoadStationID() : showStations(df::STATION_INFO, df::STATION_ID);
}

void CStationConfirm::onFlushGPS() {
  onStartWork();
  locate(*this, 6, work_.bind([this](const GpsResult& result) { onGPSResult(result); }));
}

void CStationConfirm::onStartWork() {
  if (!wait_) wait_ = above<ClientScene>()->hold({.dimmed = false, .cancel = bind([this] { work_.renew(); }), .delay = 5});
}

void CStationConfirm::onGPSResult(const GpsResult& result) {
  showToast(this, result.message, 2);
  if (result.found) onLoadStationAddress();
  onReLoadStationID();
}

// ---- The stations

static funex::WebAction aboutHere(const char* action) {
  return stationService(df::TEST_SERVER ? df::WEBADDRESS : appdf.StationHost, action, appdf.latitude, appdf.longitude);
}

void CStationConfirm::onReLoadStationID() {
  onStartWork();
  funex::onHttpJsionTable(aboutHere("getstationid"),
                          work_.bind([this](const WebResult& answer) { reLoadStationIDResult(answer); }));
}

void CStationConfirm::reLoadStationIDResult(const WebResult& answer) {
  wait_.end();
  bool listed = answer.Result && answer.Data["list"].isList();
  if (listed) df::STATION_INFO = readStations(answer.Data["list"]);
  if (listed || !df::STATION_INFO.empty()) return showStations(df::STATION_INFO, df::STATION_ID);
  showStations(DEF_INFO, DEF_INFO.front().id);
  showToast(this, "获取站点列表失败！", 2);
}

void CStationConfirm::showStations(const std::vector<Station>& stations, std::optional<int> selected) {
  std::vector<Cell::Item> cells;
  for (auto& station : stations) cells.push_back({station, station.id == selected});
  if (cells.size() < CellsInView) cells.emplace_back();
  list_->show(cells);
  if (auto own = std::ranges::find(cells, true, &Cell::Item::selected); own != cells.end())
    list_->reveal(int(own - cells.begin()));
}

void CStationConfirm::onStationIDComfirm(int id) {
  if (!id) return showToast(this, "更多地区，敬请期待！");
  bool bFlush = chooseStation(id);
  close();
  onStationResult_(bFlush);
}

// ---- The address

void CStationConfirm::onLoadStationAddress() {
  auto key = positionKey();
  if (df::GPS_INFO.contains(key)) return showAddress(df::GPS_INFO[key]);
  address_->text = "正在获取位置信息…";
  auto loadAddressResult = [this, key](const WebResult& answer) {
    auto address = answer.Result ? answer.Data["Address"].text() : "";
    if (!address.empty()) df::GPS_INFO[key] = address;
    showAddress(address);
  };
  funex::onHttpJsionTable(aboutHere("getaddress"), bind(loadAddressResult));
}

void CStationConfirm::showAddress(const std::string& address) {
  bool known = !address.empty();
  address_->text = known ? cutToWidth("您当前地理位置为：" + address, 860, address_->points) : "获取位置信息失败！";
  flag_->visible = known;
  config_->visible = !known;
}

static const bool known = Dialogs::announce<CStationConfirm>(STATION);
