// Every test begins like the client's first start on a new phone, whatever ran before it in the same process.
#pragma once
#include <gtest/gtest.h>

#include <optional>
#include <string>
#include <vector>

#include "tests/support/TestFolder.h"

void forgetEverything();  // that the client keeps in memory as long as it runs

class FirstStart : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override;
  void OnTestEnd(const testing::TestInfo&) override { phone_.reset(); }
  std::vector<std::string> media_ = searchFolders();
  std::optional<TestFolder> phone_;
};
