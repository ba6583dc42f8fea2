// One message of any server conversation: two codes and a body.
#pragma once
#include "wire/Wire.h"

struct CCmd_Data {
  uint16_t main = 0, sub = 0;
  std::string body;

  CCmd_Data() = default;
  CCmd_Data(unsigned mainCode, unsigned subCode, std::string bytes = {})
      : main(uint16_t(mainCode)), sub(uint16_t(subCode)), body(std::move(bytes)) {}
  template <wiring::Record T>
  CCmd_Data(unsigned mainCode, unsigned subCode, T record) : CCmd_Data(mainCode, subCode, bytesOf(std::move(record))) {}
  template <wiring::Record T>
  CCmd_Data(unsigned mainCode, unsigned subCode, std::vector<T> list) : CCmd_Data(mainCode, subCode, bytesOf(std::move(list))) {}

  template <class T>
  std::optional<T> read() const {
    return readRecord<T>(body);
  }
};
