#include "floor/net/Transfer.h"

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <utility>

#include "floor/net/Socket.h"

static constexpr long IdleTime = 10;  // seconds; shorter than WebTimeout, so that no connection from before a timeout is reused

static std::string withoutQuery(const std::string& url) { return url.substr(0, url.find('?')); }

static std::size_t onBytes(char* bytes, std::size_t size, std::size_t count, void* transfer) {
  return static_cast<Transfer*>(transfer)->take(bytes, size * count);
}

static int onProgress(void* owner, curl_off_t total, curl_off_t down, curl_off_t, curl_off_t up) {
  auto& transfer = *static_cast<Transfer*>(owner);
  if (down + up != transfer.moved) transfer.heard = Stage::the().now();
  transfer.moved = down + up;
  if (total > 0) transfer.known = double(down) / double(total);
  return !transfer.wanted();
}

static int onConnected(void* owner, char*, char*, int, int) {
  auto& transfer = *static_cast<Transfer*>(owner);
  transfer.connected = true;
  transfer.heard = Stage::the().now();
  return CURL_PREREQFUNC_OK;
}

void Transfer::prepare(const std::string& url) {
  name = withoutQuery(url);
  bool secure = curl_strnequal(url.c_str(), "https:", 6);
  curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
  curl_easy_setopt(handle, CURLOPT_NOPROXY, "localhost,127.0.0.1");
  curl_easy_setopt(handle, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));  // HTTP/2 would keep a connection after a timeout
  curl_easy_setopt(handle, CURLOPT_MAXAGE_CONN, IdleTime);
  curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // else an aborted request blocks until its name look-up ends
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, onBytes);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, onProgress);
  curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);
  curl_easy_setopt(handle, CURLOPT_PREREQFUNCTION, onConnected);
  curl_easy_setopt(handle, CURLOPT_PREREQDATA, this);
}

std::string Transfer::redirectedTo() const {
  long redirects = 0;
  char* url = nullptr;
  curl_easy_getinfo(handle, CURLINFO_REDIRECT_COUNT, &redirects);
  curl_easy_getinfo(handle, CURLINFO_EFFECTIVE_URL, &url);
  return redirects && url ? withoutQuery(url) : "";
}

void Transfer::openFile() {
  std::error_code ignored;  // a failure shows when the file is opened
  std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
  static int serial = 0;  // keeps temporary names apart: an aborted download of the same file may still exist
  unfinished = file + "." + std::to_string(++serial) + ".new";
  out = std::fopen(unfinished.c_str(), "wb");
  if (!out) answer.trouble = "cannot write " + file + ": " + std::strerror(errno);
}

std::size_t Transfer::take(const char* bytes, std::size_t count) {
  if (count > left) {
    answer.trouble = "longer than it may be";
    return 0;
  }
  left -= count;
  if (!file.empty()) return out ? std::fwrite(bytes, 1, count, out) : 0;
  answer.text.append(bytes, count);
  return count;
}

bool Transfer::awaitsNetwork(CURLcode code) const {
  static constexpr double ChangeOfNetwork = 3;
  long error = 0;
  curl_easy_getinfo(handle, CURLINFO_OS_ERRNO, &error);
  bool offline = code == CURLE_COULDNT_RESOLVE_HOST || (code == CURLE_COULDNT_CONNECT && saysOffline(int(error)));
  return offline && !connected && Stage::the().now() < heard + ChangeOfNetwork;
}

void Transfer::finish(CURLcode code) {
  long status = 0;
  curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
  if (code != CURLE_OK && answer.trouble.empty()) answer.trouble = curl_easy_strerror(code);
  if (answer.trouble.empty()) answer.status = int(status);
  if (!out || !answer.good()) return;
  bool written = !std::fclose(std::exchange(out, nullptr)) && !std::rename(unfinished.c_str(), file.c_str());
  if (!written) answer = {0, {}, "cannot write " + file + ": " + std::strerror(errno)};
}
