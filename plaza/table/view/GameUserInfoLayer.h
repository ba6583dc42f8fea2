// The players of a private table with their addresses, and the distance between each two of them.
#pragma once
#include "client/Dialog.h"
#include "plaza/table/Distance.h"

class GameUserInfoLayer : public Dialog {
 public:
  static constexpr std::size_t MostSeats = 5;
  explicit GameUserInfoLayer(const SeatedUsers&);
  void onShowGPS(const SeatedUsers&);  // the same players on the same chairs keep their picture

 private:
  struct Seat;
  static const std::vector<Seat>& layout(std::size_t seats);
  void drawLine(Point from, Point to, std::optional<double> metres, double tagAt);
  void createFaceItem(const Seat&, const ClientUserItem*);

  Node& drawing_;
  std::vector<uint32_t> m_OldUserFlg;  // by chair
};
