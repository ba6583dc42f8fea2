#include <gtest/gtest.h>

#include <filesystem>

#include "floor/store/Archive.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/store/QrCode.h"
#include "floor/store/Secret.h"
#include "floor/store/Settings.h"
#include "tests/support/NetHelp.h"
#include "tests/support/Pack.h"

TEST(Archives, UnpackWholeOrAreRefused) {
  std::string big(300000, 'a');
  struct Case {
    const char* name;
    std::vector<Packed> entries;
    bool good;
  };
  Case cases[] = {
      {"good", {{"资源/图.png", big}, {"list.json", "{}"}}, true},
      {"climbs out", {{"fine", "x"}, {"a/../../evil", "x"}}, false},
      {"from the root", {{"fine", "x"}, {"/tmp/evil", "x"}}, false},
      {"a link", {{"fine", "x"}, {"evil", "/etc/passwd", true}}, false},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.name);
    auto archive = writable("archive.zip"), out = writable(c.name);
    pack(archive, c.entries);
    Life life;
    int good = -1;
    double last = 0;
    unZipAsync(archive, out, life.bind([&](bool yes) { good = yes; }), life.bind([&](double part) { last = part; }));
    ASSERT_TRUE(turnUntil([&] { return good >= 0; }));
    EXPECT_EQ(good, c.good);
    EXPECT_EQ(last, c.good ? 1 : 0);
    EXPECT_EQ(fileExists(out), c.good);
    EXPECT_EQ(readFile(out + "/资源/图.png").value_or("") == big, c.good);
  }

  auto archive = writable("archive.zip");
  std::string varied;
  for (int i = 0; i < 1000; ++i) varied += std::to_string(i * i);
  pack(archive, {{"text", varied}});
  auto bytes = *readFile(archive);
  bytes[bytes.size() / 2] ^= 1;
  for (auto& broken : {bytes, bytes.substr(0, 100), std::string()}) {
    writeFile(archive, broken);
    Life life;
    int good = -1;
    unZipAsync(archive, writable("broken"), life.bind([&](bool yes) { good = yes; }));
    ASSERT_TRUE(turnUntil([&] { return good >= 0; }));
    EXPECT_EQ(good, 0);
    EXPECT_FALSE(fileExists(writable("broken/text")));
  }
}

TEST(Packed, BytesComeBackUpToALimit) {
  std::string text(100000, 'a');
  auto packed = deflated(text);
  EXPECT_EQ(inflated(packed), text);
  EXPECT_FALSE(inflated(packed, 99999));
  EXPECT_FALSE(inflated(packed.substr(0, packed.size() - 5)));
  EXPECT_FALSE(inflated("no such thing"));
}

TEST(Secrets, ReadBackUnlessAByteChanged) {
  ASSERT_TRUE(saveByEncrypt("accounts", "one", "密码 12345678"));
  ASSERT_TRUE(saveByEncrypt("accounts", "two", "other"));
  EXPECT_EQ(readByDecrypt("accounts", "one"), "密码 12345678");
  EXPECT_EQ(readByDecrypt("accounts", "two"), "other");
  EXPECT_EQ(readByDecrypt("accounts", "three"), "");
  EXPECT_EQ(readByDecrypt("missing", "one"), "");

  auto bytes = *readFile(writable("accounts"));
  EXPECT_EQ(bytes.find("12345678"), bytes.npos);
  for (auto& entry : std::filesystem::directory_iterator(writableFolder()))
    EXPECT_EQ(int(entry.status().permissions()), 0600) << entry;
  for (std::size_t i : {std::size_t(0), std::size_t(20), bytes.size() - 1}) {
    auto changed = bytes;
    changed[i] ^= 1;
    writeFile(writable("accounts"), changed);
    EXPECT_EQ(readByDecrypt("accounts", "one"), "") << i;
  }
}

TEST(KeptSettings, StayWithTheirKindOverARestart) {
  EXPECT_EQ(setting("voicetype").number(2), 2);
  keepSetting("voicetype", 1);
  keepSetting("name", "7");
  keepSetting("music", false);
  auto phone = std::exchange(writableFolder(), writable("elsewhere"));
  EXPECT_FALSE(setting("voicetype"));
  writableFolder() = phone;  // read afresh
  EXPECT_EQ(setting("voicetype"), Value(1));
  EXPECT_EQ(setting("name"), Value("7"));
  EXPECT_EQ(setting("music"), Value(false));
}

TEST(Digest, SpeaksTheUsualForms) {
  EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(getFileMd5("/no such file"), "");
  for (std::string text : {"", "f", "fo", "foo", "青岚\n"}) {
    EXPECT_EQ(fromBase64(toBase64(text)), text);
    EXPECT_EQ(percentDecoded(percentEncoded(text)), text);
  }
  EXPECT_EQ(toBase64("foob"), "Zm9vYg==");
  EXPECT_EQ(fromBase64("?m9vYg=="), "");
  EXPECT_EQ(percentEncoded("a-b &阿"), "a-b%20%26%E9%98%BF");
  EXPECT_EQ(percentDecoded("100%+%4"), "100% %4");
}

TEST(QrCode, HasItsThreeEyes) {
  auto code = qrCode("http://127.0.0.1/room?id=966637");
  ASSERT_GT(code.side, 20);
  int far = code.side - 7;
  for (auto [x, y] : {std::pair(0, 0), {far, 0}, {0, far}}) {
    EXPECT_TRUE(code.dark(x, y) && code.dark(x + 3, y + 3) && code.dark(x + 6, y + 6));
    EXPECT_FALSE(code.dark(x + 1, y + 1) || code.dark(x + 5, y + 5));
  }
  EXPECT_EQ(qrCode(std::string(5000, 'x')).side, 0);
}
