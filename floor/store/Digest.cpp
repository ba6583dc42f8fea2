#include "floor/store/Digest.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <array>
#include <cctype>
#include <charconv>

#include "floor/store/Files.h"

// A worker may still compute digests while the program exits: OpenSSL must not clean up before it.
[[maybe_unused]] static const int kept = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

static constexpr char Digits[] = "0123456789abcdef", Capitals[] = "0123456789ABCDEF";

static std::string md5In(const char* digits, std::string_view text) {
  std::array<unsigned char, EVP_MAX_MD_SIZE> bytes;
  unsigned size = 0;
  EVP_Digest(text.data(), text.size(), bytes.data(), &size, EVP_md5(), nullptr);
  std::string out;
  for (unsigned i = 0; i < size; ++i) (out += digits[bytes[i] >> 4]) += digits[bytes[i] & 15];
  return out;
}
std::string md5(std::string_view text) { return md5In(Digits, text); }
std::string md5InCapitals(std::string_view text) { return md5In(Capitals, text); }

std::string getFileMd5(const std::string& file) {
  auto text = readFile(file);
  return text ? md5(*text) : std::string();
}

static const unsigned char* raw(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string toBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // it writes a final zero
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), raw(bytes), int(bytes.size()));
  text.pop_back();
  return text;
}

std::string fromBase64(std::string_view text) {
  std::string bytes(text.size() / 4 * 3, '\0');
  if (text.size() % 4 || text.empty()) return {};
  int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), raw(text), int(text.size()));
  if (size < 0) return {};
  bytes.resize(bytes.size() - (text.ends_with("==") ? 2u : text.ends_with('=') ? 1u : 0u));
  return bytes;
}

std::string percentEncoded(std::string_view text) {
  std::string out;
  for (char c : text) {
    auto byte = uint8_t(c);
    bool plain = (byte < 128 && std::isalnum(byte)) || (c && std::string_view("-_.~").find(c) != std::string_view::npos);
    if (plain)
      out += c;
    else
      (out += '%') += {Capitals[byte >> 4], Capitals[byte & 15]};
  }
  return out;
}

std::string percentDecoded(std::string_view text) {
  std::string out;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    const char* digits = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      out += char(byte);
      i += 2;
    } else {
      out += text[i] == '+' ? ' ' : text[i];
    }
  }
  return out;
}
