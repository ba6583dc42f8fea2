// The web pages that the client shows: notices, questions, the rules of a match.
#pragma once
#include <string>
#include <vector>

std::string noticePage(const std::vector<std::string>& notices);
std::string questionPage();
std::string matchPage(const std::string& match);
