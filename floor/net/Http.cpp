#include "floor/net/Http.h"

#include <sys/timerfd.h>
#include <unistd.h>

#include <algorithm>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/net/Socket.h"
#include "floor/net/Transfer.h"

namespace {
constexpr double ToConnect = 10;

// curl's own clock and descriptors, driven by the loop.
class Web {
 public:
  static Web& the() {
    static auto* web = new Web;
    return *web;
  }
  static Web& forms() {  // without idle connections: when a reused one breaks, curl posts again, also after a redirect
    static auto* web = new Web;
    return *web;
  }
  void start(std::unique_ptr<Transfer>);

 private:
  Web();
  static int onSocket(CURL*, curl_socket_t, int what, void* web, void*);
  static int onTimer(CURLM*, long milliseconds, void* web);
  void act(curl_socket_t, int what);
  void retryLater(Transfer&);
  void watchSilence(Transfer&);
  void giveUp(Transfer&, const char* trouble);
  void end(Transfer&);

  CURLM* multi_;
  int alarm_ = timerfd_create(CLOCK_MONOTONIC, TFD_NONBLOCK | TFD_CLOEXEC);
  std::map<CURL*, std::unique_ptr<Transfer>> running_;
};

Web::Web() {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  multi_ = curl_multi_init();
  curl_multi_setopt(multi_, CURLMOPT_SOCKETFUNCTION, onSocket);
  curl_multi_setopt(multi_, CURLMOPT_SOCKETDATA, this);
  curl_multi_setopt(multi_, CURLMOPT_TIMERFUNCTION, onTimer);
  curl_multi_setopt(multi_, CURLMOPT_TIMERDATA, this);
}

void Web::start(std::unique_ptr<Transfer> transfer) {
  auto& started = *transfer;
  Loop::the().watch(alarm_, Loop::Readable, [this](unsigned) {
    uint64_t rings;
    [[maybe_unused]] auto got = read(alarm_, &rings, sizeof rings);
    act(CURL_SOCKET_TIMEOUT, 0);
  });
  running_[started.handle] = std::move(transfer);
  watchSilence(started);
  curl_multi_add_handle(multi_, started.handle);
}

int Web::onSocket(CURL*, curl_socket_t socket, int what, void* web, void*) {
  unsigned wish = (what & CURL_POLL_IN ? Loop::Readable : 0u) | (what & CURL_POLL_OUT ? Loop::Writable : 0u);
  if (what == CURL_POLL_REMOVE) wish = 0;
  Loop::the().watch(socket, wish, [web, socket](unsigned ready) {
    int state = (ready & Loop::Readable ? CURL_CSELECT_IN : 0) | (ready & Loop::Writable ? CURL_CSELECT_OUT : 0) |
                (ready & Loop::Broken ? CURL_CSELECT_ERR : 0);
    static_cast<Web*>(web)->act(socket, state);
  });
  return 0;
}

int Web::onTimer(CURLM*, long milliseconds, void* web) {
  itimerspec when{};
  if (milliseconds > 0) when.it_value = {milliseconds / 1000, milliseconds % 1000 * 1'000'000};
  if (milliseconds == 0) when.it_value.tv_nsec = 1;  // zero would switch it off
  timerfd_settime(static_cast<Web*>(web)->alarm_, 0, &when, nullptr);
  return 0;
}

// Listeners are called when curl is done: they may start the next request.
void Web::act(curl_socket_t socket, int what) {
  int left = 0;
  curl_multi_socket_action(multi_, socket, what, &left);
  std::vector<std::pair<Reply<double>, double>> parts;
  for (auto& [handle, transfer] : running_)
    if (transfer->part && transfer->known > transfer->told) parts.emplace_back(transfer->part, transfer->told = transfer->known);
  std::vector<Transfer*> ended;
  while (auto* message = curl_multi_info_read(multi_, &left)) {
    auto found = running_.find(message->easy_handle);
    if (message->msg != CURLMSG_DONE || found == running_.end()) continue;
    auto& transfer = *found->second;
    auto result = message->data.result;
    if (transfer.awaitsNetwork(result)) {
      retryLater(transfer);
      continue;
    }
    transfer.finish(result);
    ended.push_back(&transfer);
  }
  for (auto& [part, value] : parts) part(value);
  for (auto* transfer : ended) end(*transfer);
}

// With a new handle: curl 8.14 leaks memory when one that has failed to look up a name does so again.
void Web::retryLater(Transfer& transfer) {
  auto node = running_.extract(transfer.handle);
  curl_multi_remove_handle(multi_, transfer.handle);
  CURL* old = std::exchange(transfer.handle, curl_easy_duphandle(transfer.handle));
  curl_easy_cleanup(old);
  node.key() = transfer.handle;
  running_.insert(std::move(node));
  transfer.retry.after(OfflinePause, [this, &transfer] { curl_multi_add_handle(multi_, transfer.handle); });
}

void Web::watchSilence(Transfer& transfer) {
  double timeout = transfer.connected ? transfer.timeout : std::min(transfer.timeout, ToConnect);
  double left = transfer.heard + timeout - Stage::the().now();
  if (left < .001) return giveUp(transfer, transfer.connected ? "the server fell silent" : "no connection");
  transfer.silence.after(left, [this, &transfer] { watchSilence(transfer); });
}

void Web::giveUp(Transfer& transfer, const char* trouble) {
  transfer.answer = {0, {}, trouble, {}, true};
  end(transfer);
}

void Web::end(Transfer& transfer) {
  auto node = running_.extract(transfer.handle);
  auto place = transfer.redirectedTo();
  if (!place.empty()) say("Http", transfer.name, "redirected to", place);
  curl_multi_remove_handle(multi_, transfer.handle);
  if (running_.empty()) Loop::the().unwatch(alarm_);
  if (!transfer.answer.good()) say("Http", transfer.name, transfer.answer.status, transfer.answer.trouble);
  Reply<Answer> done = transfer.done;
  Answer answer = std::move(transfer.answer);
  answer.address = place.empty() ? transfer.name : place;
  node.mapped().reset();
  done(std::move(answer));
}

std::unique_ptr<Transfer> prepared(const std::string& url, Reply<Answer> done) {
  auto transfer = std::make_unique<Transfer>();
  transfer->done = std::move(done);
  transfer->prepare(url);
  return transfer;
}
}  // namespace

void httpGet(const std::string& url, Reply<Answer> done, double timeout) {
  auto transfer = prepared(url, std::move(done));
  transfer->timeout = timeout;
  Web::the().start(std::move(transfer));
}

void httpPost(const std::string& url, const std::string& form, Reply<Answer> done) {
  auto transfer = prepared(url, std::move(done));
  curl_easy_setopt(transfer->handle, CURLOPT_POSTFIELDSIZE, long(form.size()));
  curl_easy_setopt(transfer->handle, CURLOPT_COPYPOSTFIELDS, form.c_str());
  curl_easy_setopt(transfer->handle, CURLOPT_FORBID_REUSE, 1L);
  Web::forms().start(std::move(transfer));
}

void httpDownload(const std::string& url, const std::string& file, Reply<Answer> done, Reply<double> part, double timeout,
                  std::size_t longest) {
  auto transfer = prepared(url, std::move(done));
  transfer->file = file;
  transfer->part = std::move(part);
  transfer->timeout = timeout;
  transfer->left = longest;
  transfer->openFile();
  Web::the().start(std::move(transfer));
}

std::string linkedAddress(const std::string& page, const std::string& link) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
  curl_url_set(url.get(), CURLUPART_URL, page.c_str(), 0);
  char* whole = nullptr;
  if (curl_url_set(url.get(), CURLUPART_URL, link.c_str(), CURLU_URLENCODE)) return {};
  if (curl_url_get(url.get(), CURLUPART_URL, &whole, 0)) return {};
  std::string address = whole;
  curl_free(whole);
  return address.starts_with("http") ? address : "";
}
