#include "floor/net/Tls.h"

#include <openssl/err.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include "floor/base/Log.h"

static SSL_CTX* trust() {
  static SSL_CTX* context = [] {
    SSL_CTX* made = SSL_CTX_new(TLS_client_method());
    SSL_CTX_set_min_proto_version(made, TLS1_2_VERSION);
    SSL_CTX_set_default_verify_paths(made);
    SSL_CTX_set_verify(made, SSL_VERIFY_PEER, nullptr);
    return made;
  }();
  return context;
}

Tls::Tls(const std::string& host) : ssl_(SSL_new(trust()), SSL_free) {
  SSL_set_bio(ssl_.get(), BIO_new(BIO_s_mem()), BIO_new(BIO_s_mem()));
  if (!X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(ssl_.get()), host.c_str())) {  // not a number but a name
    SSL_set1_host(ssl_.get(), host.c_str());
    SSL_set_tlsext_host_name(ssl_.get(), host.c_str());
  }
  SSL_set_connect_state(ssl_.get());
  SSL_do_handshake(ssl_.get());
}

bool Tls::ready() const { return SSL_is_init_finished(ssl_.get()); }

void Tls::send(std::string_view plain) { SSL_write(ssl_.get(), plain.data(), int(plain.size())); }

std::optional<std::string> Tls::take(std::string_view arrived) {
  BIO_write(SSL_get_rbio(ssl_.get()), arrived.data(), int(arrived.size()));
  ERR_clear_error();
  std::string words;
  char block[16384];
  int count = 0;
  while ((count = SSL_read(ssl_.get(), block, sizeof block)) > 0) words.append(block, std::size_t(count));
  if (SSL_get_error(ssl_.get(), count) != SSL_ERROR_SSL) return words;
  auto verdict = SSL_get_verify_result(ssl_.get());
  auto* reason = ERR_reason_error_string(ERR_peek_error());
  verdict == X509_V_OK ? say("Tls", "failed:", reason ? reason : "")
                       : say("Tls", "refused:", X509_verify_cert_error_string(verdict));
  return std::nullopt;
}

bool Tls::ended() const { return SSL_get_shutdown(ssl_.get()) & SSL_RECEIVED_SHUTDOWN; }

void Tls::close() { SSL_shutdown(ssl_.get()); }

std::string Tls::outgoing() {
  std::string bytes(BIO_ctrl_pending(SSL_get_wbio(ssl_.get())), '\0');
  if (!bytes.empty()) BIO_read(SSL_get_wbio(ssl_.get()), bytes.data(), int(bytes.size()));
  return bytes;
}
