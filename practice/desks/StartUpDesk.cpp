// What a starting client asks of the web: addresses, versions and files.
#include "practice/PracticeServers.h"

namespace {

HttpAnswer GetLogonServer(const PracticeServers& servers, const HttpRequest& request) {
  // Phones with different systems have their own folder: its name tells which package they run.
  auto root =
      "http://" + servers.host() + "/Loader/KVGame/App/" + (request.number("appsource") >> 24 == 0x40 ? "iOS/" : "Android/");
  return Web::yes(Value::Map{{"DomainGetLogon", Here},
                             {"PortGetLogon", servers.logonPort},
                             {"WebAddress", servers.host()},
                             {"BasicUrl", root},
                             {"KernelUrl", root + "package"}});
}

HttpAnswer GetLogonAgent(const House& house) {
  Value data;
  data.at("list").add(
      Value::Map{{"AgentID", 1}, {"ServiceAddr", HereAsNumber}, {"ServiceDomain", Here}, {"ServicePort", house.logonAgentPort}});
  return Web::yes(data);
}

HttpAnswer download(const Downloads& downloads, const std::string& name) {
  auto content = downloads.file(name);
  return content ? HttpAnswer{200, "application/octet-stream", *content} : Web::missing();
}

std::string behind(std::string_view folder, const std::string& path) { return path.substr(path.find(folder) + folder.size()); }

HttpAnswer update(const Downloads& downloads, const std::string& path) {
  auto name = behind("/script/", path);
  if (name != "appversion.json") return download(downloads, name);
  return Web::json(downloads.versions(path.find("/Android/") == std::string::npos ? "1" : "14"));
}

void openStartUpDesk(PracticeServers& servers) {
  auto& web = servers.web;
  web.on("GetLogonServer", [&servers](const HttpRequest& request) { return GetLogonServer(servers, request); });
  web.on("GetLogonAgent", [&servers](const HttpRequest&) { return GetLogonAgent(servers.house); });
  web.onFolder("/script/", [&servers](const HttpRequest& request) { return update(servers.downloads, request.path); });
  web.onFolder("/heads/", [&servers](const HttpRequest& request) {
    return download(servers.downloads, "plaza/res/Head/face_x_0" + behind("/heads/", request.path));
  });
}

const bool known = Desks<PracticeServers>::add(openStartUpDesk);

}  // namespace
