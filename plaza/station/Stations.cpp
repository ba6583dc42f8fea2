#include "plaza/station/Stations.h"

#include <iomanip>
#include <sstream>

#include "client/Profile.h"
#include "client/df.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"

static std::string degrees(double value) {
  std::ostringstream text;
  text << std::setprecision(14) << value;
  return text.str();
}

funex::WebAction stationService(const std::string& host, const std::string& action, double latitude, double longitude) {
  return {funex::webUrl(host, "/WS/DADovevar.ashx?action=" + action),
          {{"latitude", degrees(latitude)}, {"longitude", degrees(longitude)}}};
}

std::vector<Station> readStations(const Value& list) {
  std::vector<Station> stations;
  for (auto& row : list.list()) {
    Station station{int(row["StationID"].number()), row["StationName"].text()};
    if (station.id && !station.name.empty()) stations.push_back(station);
  }
  return stations;
}

std::string positionKey() { return md5(degrees(appdf.latitude) + "_" + degrees(appdf.longitude)); }

bool chooseStation(int id) {
  Value(Value::Map{{"id", id}}).save(writable("gpsStationInfo.plist"));
  return std::exchange(df::STATION_ID, id) != id;
}

void locate(Node& asker, double desktopSeconds, Reply<GpsResult> done) {
  if (appdf.platform != Platform::Windows) return GPSHelp::startGPS(std::move(done));
  asker.after(desktopSeconds, [done] {
    appdf.latitude = 26.57, appdf.longitude = 106.71;
    done({});
  });
}
