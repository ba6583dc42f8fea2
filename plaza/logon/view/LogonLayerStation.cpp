// Before anybody logs on, the page settles his station: the one he chose earlier, else the one where the phone is.
#include "client/Profile.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/station/Stations.h"
#include "plaza/station/view/StationButton.h"
#include "plaza/user/GlobalUserItem.h"

void LogonLayer::autoFlushGPS() {
  if (!df::StationSupport || df::STATION_ID) return settleStation(int(stationID()));
  beginAttempt(5);
  locate(*this, 3, attempt_.bind([this](const GpsResult&) { onLoadStationID(); }));
}

void LogonLayer::onLoadStationID() {
  if (!GPSHelp::isValidTudeValue()) return settleStation(appdf.STATION_ID);
  auto answered = [this](const funex::WebResult& answer) {
    settleStation(answer.Result ? int(answer.Data["StationID"].number(appdf.STATION_ID)) : appdf.STATION_ID);
  };
  funex::onHttpJsionTable(stationService(appdf.StationHost, "getstationid", appdf.latitude, appdf.longitude),
                          attempt_.bind(answered));
}

void LogonLayer::settleStation(int id) {
  df::STATION_ID = id;
  if (_station) _station->onUpdateStaionImage();
  dismissPopWait();
  onAutoLogon();
}
