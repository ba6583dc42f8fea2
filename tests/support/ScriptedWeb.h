// A web host that answers each action, or each path without one, with the text that a test has put there.
#pragma once
#include "practice/HttpServer.h"

struct ScriptedWeb {
  std::map<std::string, std::string> answers;
  std::vector<HttpRequest> heard;
  HttpServer server{[this](const HttpRequest& request, const HttpServer::Guest& guest) {
    heard.push_back(request);
    auto answer = answers.find(request["action"].empty() ? request.path : request["action"]);
    guest->answer(answer == answers.end() ? HttpAnswer{404, "", ""} : HttpAnswer{.body = answer->second});
  }};
  std::string host = "127.0.0.1:" + std::to_string(server.open(0));
};
