#include "floor/store/Secret.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <optional>

#include "floor/base/Log.h"
#include "floor/store/Files.h"
#include "floor/store/Value.h"

// A sealed file: nonce, tag, enciphered text.
static constexpr std::size_t KeySize = 32, NonceSize = 12, TagSize = 16, HeadSize = NonceSize + TagSize;

static unsigned char* raw(std::string& text, std::size_t from = 0) {
  return reinterpret_cast<unsigned char*>(text.data()) + from;
}

static std::string keyOfThisDevice() {
  std::string place = writable("device.key");
  if (auto key = readFile(place); key && key->size() == KeySize) return *key;
  std::string key(KeySize, '\0');
  if (RAND_bytes(raw(key), KeySize) != 1 || !writeFile(place, key, Readers::Owner)) return {};
  return key;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

static Cipher cipher(std::string& key, std::string& nonce, bool sealing) {
  Cipher made(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  EVP_CipherInit_ex(made.get(), EVP_aes_256_gcm(), nullptr, raw(key), raw(nonce), sealing);
  return made;
}

static std::optional<std::string> seal(std::string text) {
  std::string key = keyOfThisDevice(), out(HeadSize + text.size(), '\0');
  if (key.empty() || RAND_bytes(raw(out), NonceSize) != 1) return std::nullopt;
  auto sealing = cipher(key, out, true);
  int size = 0;
  bool good = EVP_CipherUpdate(sealing.get(), raw(out, HeadSize), &size, raw(text), int(text.size())) == 1 &&
              EVP_CipherFinal_ex(sealing.get(), raw(out, HeadSize + text.size()), &size) == 1 &&
              EVP_CIPHER_CTX_ctrl(sealing.get(), EVP_CTRL_GCM_GET_TAG, TagSize, raw(out, NonceSize)) == 1;
  return good ? std::optional(out) : std::nullopt;
}

static std::optional<std::string> unseal(std::string text) {
  std::string key = keyOfThisDevice();
  if (key.empty() || text.size() < HeadSize) return std::nullopt;
  std::string out(text.size() - HeadSize, '\0');
  auto opening = cipher(key, text, false);
  int size = 0;
  bool good = EVP_CIPHER_CTX_ctrl(opening.get(), EVP_CTRL_GCM_SET_TAG, TagSize, raw(text, NonceSize)) == 1 &&
              EVP_CipherUpdate(opening.get(), raw(out), &size, raw(text, HeadSize), int(out.size())) == 1 &&
              EVP_CipherFinal_ex(opening.get(), raw(out, out.size()), &size) == 1;  // fails if any byte was changed
  return good ? std::optional(out) : std::nullopt;
}

static Value opened(const std::string& file) {
  auto sealed = readFile(writable(file));
  if (!sealed) return {};
  auto text = unseal(*sealed);
  if (!text) say("Secret", "cannot be opened, starts afresh:", file);
  return text ? Value::fromPropertyList(*text) : Value();
}

bool saveByEncrypt(const std::string& file, const std::string& key, const std::string& text) {
  Value all = opened(file);
  all.at(key) = text;
  auto sealed = seal(all.toPropertyList());
  return sealed && writeFile(writable(file), *sealed, Readers::Owner);
}

std::string readByDecrypt(const std::string& file, const std::string& key) { return opened(file)[key].text(); }
