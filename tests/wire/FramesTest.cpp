#include "wire/Frames.h"

#include <gtest/gtest.h>

TEST(Frames, PutsPiecesTogetherInAnyCut) {
  std::string line = framed({7, 9, std::string("abc")}) + framed({1, 2});
  Frames frames;
  std::vector<CCmd_Data> got;
  for (char byte : line) {
    frames.add({&byte, 1});
    while (auto message = frames.next()) got.push_back(*message);
  }
  frames.add(line);
  while (auto message = frames.next()) got.push_back(*message);
  ASSERT_EQ(got.size(), 4U);
  EXPECT_EQ(got[2].main, 7);
  EXPECT_EQ(got[2].sub, 9);
  EXPECT_EQ(got[2].body, "abc");
  EXPECT_EQ(got[3].body, "");
}

TEST(Frames, TrustsNothingAfterAnImpossibleLength) {
  for (uint32_t length : {0U, 7U, (1U << 20) + 1, 0xFFFFFFFFU}) {
    Frames frames;
    frames.add(std::string(reinterpret_cast<char*>(&length), 4) + std::string(4, '\0') + framed({7, 9}));
    EXPECT_FALSE(frames.next()) << length;
    EXPECT_TRUE(frames.broken()) << length;
    EXPECT_FALSE(frames.next()) << length;
  }
}
