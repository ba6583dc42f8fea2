#include <gtest/gtest.h>

#include "client/Text.h"
#include "client/df.h"
#include "wire/Wire.h"

using namespace funex;

TEST(Texts, CountAndCutByCharacter) {
  EXPECT_EQ(SubStringGetTotalIndex("a网b"), 3);
  EXPECT_EQ(SubStringUTF8("a网b", 2, 2), "网");
  for (auto [n, byte] : {std::pair{-1, 1u}, {1, 1u}, {2, 2u}, {3, 5u}, {9, 6u}})
    EXPECT_EQ(SubStringGetTrueIndex("a网b", n), byte);
  EXPECT_EQ(SubStringUTF8("a网b", -1), "b");
  EXPECT_EQ(SubStringUTF8("a网b", 3, 2), "");
  EXPECT_EQ(SubStringUTF8("a网b", 2, 99), "网b");
  EXPECT_EQ(SubStringGetTotalIndex("a\xe7\xbd"), 2) << "a character cut in half ends with the text";
  EXPECT_EQ(gbkTextLen("ab网\x80"), 4);
  EXPECT_EQ(tab_cutText("a网b"), (std::pair{std::vector<std::string_view>{"a", "网", "b"}, std::size_t(5)}));
}

TEST(Texts, FitAWidth) {
  TextWidthTable widths{10, 20, 8, 9};
  struct Case {
    const char *text, *fits;
    double width;
  };
  for (auto [text, fits, width] : {Case{"青岚棋舟苑", "青岚棋舟苑", 98},
                                   {"青岚棋舟苑", "青岚棋舟...", 97},
                                   {"", "...", 100},
                                   {"网", "...", 10},
                                   {"  a  ", "  a  ", 18},
                                   {"ABCD", "ABC...", 40}})
    EXPECT_EQ(EllipsisByConfig(text, width, widths), fits) << text << " in " << width;
  EXPECT_EQ(cutTextToArry("ABc网", 10, widths), (std::vector<std::string>{"A", "B", "c网"}));
  EXPECT_TRUE(cutTextToArry("", 10, widths).empty());
  auto own = getConfigSys(28), same = getConfig("/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc", 28);
  EXPECT_TRUE(own.cnSize == 28 && same.cnSize == 28 && own.upperEnSize == same.upperEnSize && own.numSize == same.numSize);
  EXPECT_EQ(getConfig("no font", 28).cnSize, 0);
}

TEST(Texts, WriteNumbersForPlayers) {
  EXPECT_EQ(formatNumberThousands(0), "0");
  EXPECT_EQ(formatNumberThousands(999), "999");
  EXPECT_EQ(formatNumberThousands(1234567), "1,234,567");
  EXPECT_EQ(formatNumberThousands(-1234), "-1,234");
  EXPECT_EQ(formatNumberThousands(-123), "-123");
  EXPECT_EQ(formatNumberThousands(1500, "/"), "1/500");
  EXPECT_EQ(formatNumberThousands(1234567.0), "1,234,567.00");
  EXPECT_EQ(formatNumberThousands(999.999), "1,000.00");
  struct Case {
    int64_t count;
    const char* text;
  };
  for (auto [count, text] : {Case{9999, "9999"},
                             {10000, "1万"},
                             {12345, "1.23万"},
                             {1050000, "105万"},
                             {10500, "1.05万"},
                             {1234567, "123.4万"},
                             {10055000, "1005万"},
                             {99999999, "9999万"},
                             {150000000, "1.5亿"},
                             {1234567890123, "12345亿"},
                             {-20000, "-20000"}})
    EXPECT_EQ(switchSystemUnitStr(count), text);
}

TEST(Texts, ReadWhatServersWrite) {
  EXPECT_EQ(HexadecimalToString(""), "");
  EXPECT_EQ(HexadecimalToString("6100517F62000000FFFF"), "a网b") << "ends at the first zero";
  EXPECT_EQ(HexadecimalToString("6100zz6200"), "ab") << "what is no digit adds nothing";
  std::string longest;
  for (int i = 0; i < 40; i++) longest += "6100";
  EXPECT_EQ(HexadecimalToString(longest), std::string(32, 'a'));
  EXPECT_EQ(toIP(0x0100007F), "127.0.0.1");
  EXPECT_EQ(toIP(200U << 24), "0.0.0.200");
  EXPECT_EQ(VersionValue(1, 1, 0, 1), 0x01010001U);
  EXPECT_EQ(ValuetoVersion(0xC8010203U), (std::array{200U, 1U, 2U, 3U}));
  auto bytes = bytesOf(std::vector<int64_t>{-5, 1LL << 60});
  wiring::Reader message(bytes);
  for (auto* score : {"-5", "1152921504606846976", "0"}) EXPECT_EQ(df::readScoreString(message), score);
  EXPECT_EQ(funex::log2(0), -1);
  EXPECT_EQ(funex::log2(3), 1);
  EXPECT_EQ(funex::log2(1024), 10);
}

TEST(Definitions, GradePlayers) {
  EXPECT_EQ(df::getLevelDescribe(1999), "务农");
  EXPECT_EQ(df::getLevelDescribe(2000), "佃户");
  EXPECT_EQ(df::getLevelDescribe(999999999), "赌神");
  EXPECT_EQ(df::getLevelDescribe(1000000000), "职业赌神");
  struct Order {
    int order, level;
  };
  for (auto [order, level] : {Order{0, 1}, {1, 2}, {8, 2}, {9, 3}, {11, 3}, {12, 4}, {14, 4}, {15, 5}})
    EXPECT_EQ(df::getMemberLv(order), level) << order;
  constexpr int64_t Top = 5 * 58 * 59 * 60;
  struct Experience {
    int64_t points;
    int level;
  };
  for (auto [points, level] : {Experience{0, 0}, {29, 1}, {30, 2}, {119, 2}, {120, 3}, {Top - 1, 58}, {Top, 59}, {Top * 9, 59}})
    EXPECT_EQ(df::getExperienceLevel(points), level) << points;
  EXPECT_EQ(df::getExpImgDescribe(0, 10), "1");
  EXPECT_EQ(df::getExpImgDescribe(5 * 22 * 23 * 24, 10), "33111");
  EXPECT_EQ(df::getExpImgDescribe(5 * 22 * 23 * 24, 2), "33");
  EXPECT_EQ(df::getExpImgDescribe(Top, 10), "3333321111");
}
