#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <unistd.h>

#include <thread>

#include "floor/net/Socket.h"
#include "tests/support/NetHelp.h"
#include "tests/support/TestFolder.h"

namespace {
// A server that enciphers, echoes what it gets, and proves to be a host.
struct Echo {
  bool leavesFirst = false, toldGoodbye = false;
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* proof = X509_new();
  int door = socket(AF_INET, SOCK_STREAM, 0);
  uint16_t port = 0;

  explicit Echo(const std::string& host = "localhost") {
    X509_set_version(proof, 2);
    X509_gmtime_adj(X509_getm_notBefore(proof), -60);
    X509_gmtime_adj(X509_getm_notAfter(proof), 3600);
    X509_set_pubkey(proof, key);
    X509_NAME* owner = X509_get_subject_name(proof);  // the trusted ones are looked up by it
    X509_NAME_add_entry_by_txt(owner, "CN", MBSTRING_UTF8, reinterpret_cast<const uint8_t*>(host.c_str()), -1, -1, 0);
    X509_set_issuer_name(proof, owner);
    X509_EXTENSION* name = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, ("DNS:" + host).c_str());
    X509_add_ext(proof, name, -1);
    X509_EXTENSION_free(name);
    X509_sign(proof, key, EVP_sha256());

    sockaddr_in here{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
    socklen_t size = sizeof here;
    auto* address = reinterpret_cast<sockaddr*>(&here);
    if (!bind(door, address, size) && !listen(door, 5) && !getsockname(door, address, &size)) port = ntohs(here.sin_port);
  }
  ~Echo() {
    close(door);
    X509_free(proof);
    EVP_PKEY_free(key);
  }
  void serveOne() {
    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate(context, proof);
    SSL_CTX_use_PrivateKey(context, key);
    SSL* guest = SSL_new(context);
    int line = accept(door, nullptr, nullptr);
    SSL_set_fd(guest, line);
    char words[100];
    bool linked = SSL_accept(guest) == 1;
    for (int count; linked && (count = SSL_read(guest, words, sizeof words)) > 0;) {
      SSL_write(guest, words, count);
      if (leavesFirst) SSL_shutdown(guest);  // the TCP connection stays open, as behind a proxy
    }
    toldGoodbye = linked && SSL_get_shutdown(guest) & SSL_RECEIVED_SHUTDOWN;
    SSL_free(guest);
    SSL_CTX_free(context);
    close(line);
  }
};
}  // namespace

TEST(Tls, SpeaksOnlyWithTheHostThatWasCalled) {
  TestFolder folder;
  Echo known, stranger, other("elsewhere");
  auto trusted = folder / "trusted.pem";
  FILE* file = std::fopen(trusted.c_str(), "w");
  for (Echo* server : {&known, &other}) PEM_write_X509(file, server->proof);
  std::fclose(file);
  setenv("SSL_CERT_FILE", trusted.c_str(), 1);
  secureLinks = true;

  struct {
    Echo& server;
    const char* host;
    bool good, leavesFirst = false;
  } cases[] = {{known, "localhost", true},
               {known, "localhost", true, true},
               {known, "127.0.0.1", false},
               {stranger, "localhost", false},
               {other, "localhost", false}};
  for (auto& c : cases) {
    SCOPED_TRACE(std::string(c.host) + (&c.server == &known ? "" : &c.server == &other ? ", another host" : ", a stranger"));
    c.server.leavesFirst = c.leavesFirst;
    std::thread serving([&] { c.server.serveOne(); });
    Stage stage;
    Life life;
    Socket line;
    std::string story, heard;
    line.connect(c.host, c.server.port,
                 {life.bind([&](bool yes) { story += yes ? "linked;" : "no link;"; }),
                  life.bind([&](std::string s) { heard += s; }), life.bind([&] { story += "lost;"; })});
    ASSERT_TRUE(turnUntil([&] { return !story.empty(); }));
    EXPECT_EQ(story, c.good ? "linked;" : "no link;");
    EXPECT_EQ(line.send("青岚"), c.good);
    EXPECT_EQ(turnUntil([&] { return heard == "青岚"; }, c.good ? 10 : .1), c.good);
    EXPECT_EQ(turnUntil([&] { return story == "linked;lost;"; }, c.leavesFirst ? 10 : .1), c.leavesFirst);
    line.close();
    serving.join();
    EXPECT_EQ(c.server.toldGoodbye, c.good && !c.leavesFirst);
  }
  secureLinks = false;
}
