// A QR code as a grid of squares.
#pragma once
#include <string>
#include <vector>

struct QrCode {
  int side = 0;  // squares in a row; 0: the text is too long
  std::vector<bool> squares;
  bool dark(int column, int row) const { return squares[std::size_t(row * side + column)]; }  // row 0 on top
};
QrCode qrCode(const std::string& text);
