// Silent sound files of any length.
#pragma once
#include <cstdint>
#include <string>

inline std::string little(uint64_t number, int bytes) {
  std::string text;
  for (int i = 0; i < bytes; ++i) text += char(number >> 8 * i);
  return text;
}
inline std::string wave(double seconds) {
  auto size = uint32_t(seconds * 16000);
  return "RIFF" + little(size + 36, 4) + "WAVEfmt " + little(16, 4) + little(0x10001, 4) + little(8000, 4) + little(16000, 4) +
         little(0x100002, 4) + "data" + little(size, 4) + std::string(size, '\0');
}
inline std::string voiceMessage(int seconds) { return "#!AMR\n" + std::string(std::size_t(seconds) * 50, '\x7c'); }
