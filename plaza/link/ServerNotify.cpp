#include "plaza/link/ServerNotify.h"

#include <algorithm>

#include "client/Profile.h"
#include "client/Web.h"
#include "floor/base/Number.h"

static std::optional<uint32_t> asColour(std::string_view text) {
  bool hexadecimal = text.starts_with("0x") || text.starts_with("0X");
  return hexadecimal ? asNumber<uint32_t>(text.substr(2), 16) : asNumber<uint32_t>(text);
}

std::vector<NoticePiece> noticePieces(std::string_view text) {
  std::vector<NoticePiece> pieces;
  std::optional<uint32_t> colour;
  while (!text.empty()) {
    auto part = text.substr(0, text.find('#'));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    if (part.empty()) continue;
    if (auto number = colour ? std::nullopt : asColour(part))
      colour = number;
    else
      pieces.push_back({std::exchange(colour, std::nullopt), std::string(part)});
  }
  return pieces;
}

void NoticeBoard::updataTopNotify(int station) {
  auto known = ListStationNotify.find(station);
  if (known != ListStationNotify.end()) return serverNotifyChange(known->second);
  auto page = serviceUrl("GameNotice.aspx?stationid=") + std::to_string(station) + "&typeid=3&kindid=1";
  funex::onHttpJsionTable({page}, web_.bind([this, station](const funex::WebResult& answer) {
    if (!answer.Result || !answer.Data) return;
    auto& notify = ListStationNotify[station] = {{}, answer.Data["count"].number(), answer.Data["id"].number()};
    for (auto& line : answer.Data["info"].list()) notify.info.push_back(line.text());
    serverNotifyChange(notify);
  }));
}

std::vector<std::string> NoticeBoard::getServerNotifyInfo(int station) const {
  auto known = ListStationNotify.find(station);
  return known == ListStationNotify.end() ? std::vector<std::string>() : known->second.info;
}

void NoticeBoard::addPushNotify(PushNotify item) {
  item.id = PushID++;
  ListPushNotify.push_back(std::move(item));
}

bool NoticeBoard::pushDataShowed(int id) {
  auto item = std::ranges::find_if(ListPushNotify, [=](auto& one) { return one.id == id; });
  if (item == ListPushNotify.end() || ++item->showCount < PushShowLimit) return false;
  ListPushNotify.erase(item);
  return true;
}
