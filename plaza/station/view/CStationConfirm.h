// The station picker: where the phone is, and the stations that are offered there. A touch on one chooses it.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/Label.h"
#include "floor/widget/List.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/lobby/Wait.h"
#include "plaza/station/Stations.h"

class CStationConfirm : public Dialog {
 public:
  enum { BT_CONFIG = 3, BT_CLOSE };
  explicit CStationConfirm(ChoiceArgs);

 private:
  struct Cell;
  void opened() override;
  void onFlushGPS();
  void onStartWork();
  void onGPSResult(const GpsResult&);
  void onReLoadStationID();
  void reLoadStationIDResult(const funex::WebResult&);
  void showStations(const std::vector<Station>&, std::optional<int> selected);
  void onLoadStationAddress();
  void showAddress(const std::string&);  // empty: the look-up failed
  void onStationIDComfirm(int id);

  Reply<bool> onStationResult_;
  Label* address_ = nullptr;
  Node *flag_ = nullptr, *config_ = nullptr;
  List<Cell>* list_ = nullptr;
  WaitHold wait_;
  Life work_;  // the pending position and list requests
};
