#include "floor/store/QrCode.h"

#include <qrencode.h>

QrCode qrCode(const std::string& text) {
  QrCode code;
  QRcode* made = QRcode_encodeString8bit(text.c_str(), 0, QR_ECLEVEL_M);
  if (!made) return code;
  code.side = made->width;
  for (int i = 0; i < made->width * made->width; ++i) code.squares.push_back(made->data[i] & 1);
  QRcode_free(made);
  return code;
}
