// Stations are the platform's regional editions. The station service knows them, and street addresses, by position.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "client/Web.h"
#include "floor/stage/Node.h"
#include "plaza/station/GPSHelp.h"

struct Station {
  int id = 0;
  std::string name = {};
};

namespace df {
inline std::vector<Station> STATION_INFO;            // the last list that arrived
inline std::map<std::string, std::string> GPS_INFO;  // addresses by positionKey()
}  // namespace df

funex::WebAction stationService(const std::string& host, const std::string& action, double latitude, double longitude);
std::vector<Station> readStations(const Value& list);  // those with a name and a number
std::string positionKey();                             // of the last fix
bool chooseStation(int id);                            // for later starts too; true: it is another one than before

// Asks for the position. The desktop has no receiver: it pretends to search for so many seconds and takes a test position.
void locate(Node& asker, double desktopSeconds, Reply<GpsResult>);
