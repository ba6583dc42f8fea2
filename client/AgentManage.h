// The platform's agents: other addresses under which a game room can be reached.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct AgentTable {
  struct Agent {
    uint16_t wAgentLevel = 0;
    uint32_t dwServiceAddr = 0;
    std::string szServiceDomain;
  };
  struct Port {  // the port on which an agent serves one room
    uint16_t wAgentID = 0, wServicePort = 0;
  };
  struct Address {
    uint32_t dwServiceAddr = 0;
    std::string szServiceDomain;
    uint16_t wServicePort = 0;
  };
  std::map<uint16_t, Agent> AgentList;
  std::map<uint16_t, std::vector<Port>> ServerAgentInfo;  // by room

  std::vector<Address> getServerAgent(uint16_t wServerID) const {  // skips unknown agents
    std::vector<Address> found;
    auto room = ServerAgentInfo.find(wServerID);
    if (room == ServerAgentInfo.end()) return found;
    for (auto& port : room->second)
      if (auto agent = AgentList.find(port.wAgentID); agent != AgentList.end())
        found.push_back({agent->second.dwServiceAddr, agent->second.szServiceDomain, port.wServicePort});
    return found;
  }
};
inline AgentTable AgentManage;
