#include "net/Http.h"

#include <curl/curl.h>
#include <sys/timerfd.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <memory>
#include <vector>

#include "base/Log.h"
#include "loop/Loop.h"
#include "stage/Stage.h"
#include "stage/Timer.h"

namespace {
constexpr double ToConnect = 10, WithoutProgress = 20;
constexpr std::size_t LongestText = 16 << 20;

struct Transfer {
  CURL* handle = curl_easy_init();
  std::string name;  // the address without its parameters, for the log
  std::string file;  // empty: the answer is a text
  std::FILE* out = nullptr;
  Answer answer;
  Reply<Answer> done;
  Reply<double> part;
  double known = 0, told = 0;  // parts of the whole
  curl_off_t moved = 0;
  double heard = Stage::the().now();  // the last moment at which something moved
  bool connected = false;
  double limit = 0;
  Timer silence, whole;

  Transfer() = default;
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;
  ~Transfer() {
    curl_easy_cleanup(handle);
    if (out) std::fclose(out);
    if (out) std::remove(unfinished().c_str());
  }
  std::string unfinished() const { return file + ".new"; }
  bool wanted() const { return static_cast<bool>(done); }
  void prepare(const std::string& url);
  void openFile();
  void finish(CURLcode);
  std::size_t take(const char* bytes, std::size_t count);
};

// curl's own clock and descriptors, driven by the loop.
class Web {
 public:
  static Web& the() {
    static auto* web = new Web;
    return *web;
  }
  void start(std::unique_ptr<Transfer>);

 private:
  Web();
  static int onSocket(CURL*, curl_socket_t, int what, void* web, void*);
  static int onTimer(CURLM*, long milliseconds, void* web);
  void act(curl_socket_t, int what);
  void watchSilence(Transfer&);
  void giveUp(Transfer&, const char* trouble);
  void end(Transfer&);

  CURLM* multi_;
  int alarm_ = timerfd_create(CLOCK_MONOTONIC, TFD_NONBLOCK | TFD_CLOEXEC);
  std::map<CURL*, std::unique_ptr<Transfer>> running_;
};

std::size_t onBytes(char* bytes, std::size_t size, std::size_t count, void* transfer) {
  return static_cast<Transfer*>(transfer)->take(bytes, size * count);
}

int onProgress(void* owner, curl_off_t total, curl_off_t down, curl_off_t, curl_off_t up) {
  auto& transfer = *static_cast<Transfer*>(owner);
  if (down + up != transfer.moved) transfer.heard = Stage::the().now();
  transfer.moved = down + up;
  if (total > 0) transfer.known = static_cast<double>(down) / static_cast<double>(total);
  return !transfer.wanted();
}

int onConnected(void* owner, char*, char*, int, int) {
  auto& transfer = *static_cast<Transfer*>(owner);
  transfer.connected = true;
  transfer.heard = Stage::the().now();
  return CURL_PREREQFUNC_OK;
}

void Transfer::prepare(const std::string& url) {
  name = url.substr(0, url.find('?'));
  curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
  curl_easy_setopt(handle, CURLOPT_NOPROXY, "localhost,127.0.0.1");
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, onBytes);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, onProgress);
  curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);
  curl_easy_setopt(handle, CURLOPT_PREREQFUNCTION, onConnected);
  curl_easy_setopt(handle, CURLOPT_PREREQDATA, this);
}

void Transfer::openFile() {
  std::error_code ignored;  // the opening tells
  std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
  out = std::fopen(unfinished().c_str(), "wb");
  if (!out) answer.trouble = "cannot write " + file + ": " + std::strerror(errno);
}

std::size_t Transfer::take(const char* bytes, std::size_t count) {
  if (!file.empty()) return out ? std::fwrite(bytes, 1, count, out) : 0;
  if (answer.text.size() + count > LongestText) return 0;
  answer.text.append(bytes, count);
  return count;
}

void Transfer::finish(CURLcode code) {
  long status = 0;
  curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
  if (code != CURLE_OK && answer.trouble.empty()) answer.trouble = curl_easy_strerror(code);
  if (answer.trouble.empty()) answer.status = static_cast<int>(status);
  if (!out || !answer.good()) return;
  bool written = !std::fclose(std::exchange(out, nullptr)) && !std::rename(unfinished().c_str(), file.c_str());
  if (!written) answer = {0, {}, "cannot write " + file + ": " + std::strerror(errno)};
}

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
  if (running_.empty())
    Loop::the().watch(alarm_, Loop::Readable, [this](unsigned) {
      std::uint64_t rings;
      [[maybe_unused]] auto got = read(alarm_, &rings, sizeof rings);
      act(CURL_SOCKET_TIMEOUT, 0);
    });
  running_[started.handle] = std::move(transfer);
  watchSilence(started);
  if (started.limit > 0) started.whole.after(started.limit, [this, &started] { giveUp(started, "it took too long"); });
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
    found->second->finish(message->data.result);
    ended.push_back(found->second.get());
  }
  for (auto& [part, value] : parts) part(value);
  for (auto* transfer : ended) end(*transfer);
}

void Web::watchSilence(Transfer& transfer) {
  double patience = transfer.connected ? WithoutProgress : ToConnect;
  double left = transfer.heard + patience - Stage::the().now();
  if (left < .001) return giveUp(transfer, transfer.connected ? "the server fell silent" : "no connection");
  transfer.silence.after(left, [this, &transfer] { watchSilence(transfer); });
}

void Web::giveUp(Transfer& transfer, const char* trouble) {
  transfer.answer = {0, {}, trouble};
  end(transfer);
}

void Web::end(Transfer& transfer) {
  auto node = running_.extract(transfer.handle);
  curl_multi_remove_handle(multi_, transfer.handle);
  if (running_.empty()) Loop::the().unwatch(alarm_);
  if (!transfer.answer.good()) say("Http", transfer.name, transfer.answer.status, transfer.answer.trouble);
  Reply<Answer> done = transfer.done;
  Answer answer = std::move(transfer.answer);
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

void httpGet(const std::string& url, Reply<Answer> done) { Web::the().start(prepared(url, std::move(done))); }

void httpPost(const std::string& url, const std::string& form, Reply<Answer> done) {
  auto transfer = prepared(url, std::move(done));
  curl_easy_setopt(transfer->handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(form.size()));
  curl_easy_setopt(transfer->handle, CURLOPT_COPYPOSTFIELDS, form.c_str());
  Web::the().start(std::move(transfer));
}

void httpDownload(const std::string& url, const std::string& file, Reply<Answer> done, Reply<double> part, double limit) {
  auto transfer = prepared(url, std::move(done));
  transfer->file = file;
  transfer->part = std::move(part);
  transfer->limit = limit;
  transfer->openFile();
  Web::the().start(std::move(transfer));
}
