#include "floor/store/Value.h"

#include <gtest/gtest.h>

#include "floor/store/Files.h"
#include "floor/store/Serialized.h"
#include "tests/support/TestFolder.h"

TEST(Value, ReadsWhatServersSayTolerantly) {
  auto v = Value::fromJson(R"({"n":12,"t":"34","r":5.9,"b":true,"s":"阿青","nothing":null,"list":[1,"2",{"x":3}],"big":1e300})");
  EXPECT_EQ(v["n"].number(), 12);
  EXPECT_EQ(v["n"].text(), "12");
  EXPECT_EQ(v["t"].number(), 34);
  EXPECT_EQ(v["r"].number(), 5);
  EXPECT_EQ(v["s"].text(), "阿青");
  EXPECT_EQ(v["s"].number(7), 7);
  EXPECT_TRUE(v["b"].yes() && v["n"].yes() && !v["s"].yes());
  EXPECT_EQ(v["big"].number(7), 7);
  EXPECT_EQ(v["list"].list().at(2)["x"].number(), 3);
  EXPECT_FALSE(v["nothing"] || v["missing"]["deeper"]["still"]);
  EXPECT_EQ(v["missing"].text("未知"), "未知");
  EXPECT_TRUE(v["n"].list().empty());
  EXPECT_EQ(Value::fromJson(v.toJson()), v);

  EXPECT_FALSE(Value::fromJson("{\"cut\": [1, 2"));
  EXPECT_FALSE(Value::fromJson("<html>"));
  EXPECT_FALSE(Value::fromJson(std::string(100000, '[') + std::string(100000, ']')));  // does not eat the stack
}

TEST(Value, APropertyListKeepsNumbersTextsAndFlagsApart) {
  TestFolder folder;
  Value v;
  v.at("number") = 12;
  v.at("text") = "12";
  v.at("flag") = false;
  v.at("real") = .25;
  v.at("odd") = " <a&b>\"阿\" ";
  v.at("map").at("deep").add(1);
  v.at("map").at("deep").add(Value::Map{{"x", "y"}});
  auto file = folder / "new/saved.plist";
  ASSERT_TRUE(v.save(file));
  EXPECT_EQ(Value::load(file), v);

  ASSERT_TRUE(writeFile(file, readFile(file)->substr(0, 200)));  // cut short: no crash, whatever is left
  Value::load(file);
  writeFile(file, "\x01garbage");
  EXPECT_FALSE(Value::load(file));
  EXPECT_FALSE(Value::load(folder / "missing"));
  EXPECT_FALSE(v.save("/dev/null/no folder"));
}

TEST(Files, FindsInTheOrderOfTheFoldersAndRefusesToLeaveThem) {
  TestFolder folder;
  writeFile(folder / "a/both", "first");
  writeFile(folder / "b/both", "second");
  writeFile(folder / "b/one", "x");
  searchFolders() = {folder / "a", folder / "b"};
  EXPECT_EQ(findFile("both"), folder / "a/both");
  EXPECT_EQ(findFile("one"), folder / "b/one");
  EXPECT_EQ(findFile("none"), "");
  EXPECT_EQ(findFile(""), "");
  for (auto name : {"a", "a/b.png", "a..b/c", ".hidden"}) EXPECT_TRUE(staysInside(name)) << name;
  for (auto name : {"", "..", "../a", "a/../../b", "/etc/passwd", "a\\b"}) EXPECT_FALSE(staysInside(name)) << name;
}

TEST(Value, ComesBackFromItsSerializedForm) {
  EXPECT_EQ(serialize(Value::List{Value::Map{{"port", 8100}}}), "{\n[1]={\n[\"port\"]=8100,\n},\n}");
  Value::List many;
  for (int i = 0; i < 12; ++i) many.push_back(i - 1);  // the tenth must not come before the second
  Value all = Value::Map{{"a\"b\n\\", std::string("\r\0"
                                                  "1",
                                                  3)},
                         {"many", many},
                         {"half", .5},
                         {"no", false}};
  EXPECT_EQ(unserialize(serialize(all)), all);
  EXPECT_EQ(unserialize(" { [ 2 ] = \"\\65\" , [1]=true, }\n"), Value(Value::List{true, "A"}));
}

TEST(Value, ASerializedTextThatIsNotOneValueHoldsNothing) {
  std::string deep;
  for (int i = 0; i < 100000; ++i) deep += "{[1]=";
  for (std::string text : {"", "name", "exit()", "1+1", "1 2", "\"open\\", "{[1]=2,", "{[1]=,}", "{1,}", deep.c_str()})
    EXPECT_FALSE(unserialize(text)) << text.substr(0, 20);
}
