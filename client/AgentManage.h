// The platform's agents: other addresses under which a game room can be reached.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "floor/base/Lookup.h"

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

  const Agent* getAgent(uint16_t wAgentID) const { return lookUp(AgentList, wAgentID); }
  std::vector<Address> getServerAgent(uint16_t wServerID) const {  // skips unknown agents
    std::vector<Address> found;
    auto* ports = lookUp(ServerAgentInfo, wServerID);
    if (!ports) return found;
    for (auto& port : *ports)
      if (auto* agent = getAgent(port.wAgentID))
        found.push_back({agent->dwServiceAddr, agent->szServiceDomain, port.wServicePort});
    return found;
  }
};
inline AgentTable AgentManage;
