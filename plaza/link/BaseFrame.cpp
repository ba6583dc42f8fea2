#include "plaza/link/BaseFrame.h"

#include <algorithm>

#include "client/ServerInfo.h"
#include "client/Text.h"
#include "client/df.h"
#include "floor/base/Chance.h"
#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/stage/Stage.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/store/Serialized.h"
#include "floor/store/Value.h"

static constexpr double ShortWait = 5;
static constexpr double Steady = 30;  // seconds; a connection that lasted this long was no failed attempt
static constexpr int MostEarlyDrops = 5;
static constexpr const char* Unreachable = "当前网络连接失败，请您检查网络状态或尝试重新登录。";

std::string Candidate::host() const { return bIP ? funex::toIP(addr) : domain; }

// ---- Addresses that answered in earlier runs

static std::string recordPath() { return writable("logon_record.plist"); }

std::vector<Candidate> BaseFrame::loadAgentPlazaRecord() const {
  auto saved = unserialize(fromBase64(Value::load(recordPath())["data"].text()));
  std::vector<Candidate> list;
  for (auto& one : saved.list()) list.push_back({one["domain"].text(), 0, uint16_t(one["port"].number())});
  return list;
}

void BaseFrame::saveAgentPlazaRecord() const {
  if (_logonList.empty()) return;
  Value list;
  for (auto& one : _logonList) list.add(Value::Map{{"domain", one.domain}, {"port", one.port}});
  Value record = Value::Map{{"data", toBase64(serialize(list))}};
  if (record != Value::load(recordPath())) record.save(recordPath());  // it seldom changes, and writing waits for the disk
}

// ---- The connection

void BaseFrame::become(LinkState state) {
  if (state == state_) return;
  static constexpr const char* names[] = {"closed", "connecting", "connected"};
  say(TAG.c_str(), names[state], current_.domain, current_.port);
  state_ = state;
}

bool BaseFrame::onCreateSocket(const std::string& host, uint16_t port) {
  if (isSocketServer()) return false;  // the running request will report
  if (host.empty() || !port) {
    report({FrameResult::Failed, "网络创建失败！"});
    return false;
  }
  refresh_.renew();
  current_ = {host, 0, port};
  connectedAt_ = Stage::the().now();
  _bHasRev = false;
  become(Connecting);
  heard();
  auto linked = link_.bind([this](bool reached) {
    if (!reached) return onSocketError(ERROR_SOCKET_CONNECT);
    become(Connected);
    if (longLived_) _socket.keepAlive();
    onConnectCompeleted();
  });
  _socket.connect(host, port, std::move(linked),
                  {.message = link_.bind([this](const CCmd_Data& message) { received(message); }),
                   .lost = link_.bind([this] { onSocketError(ERROR_SOCKET_SERVER); }),
                   .broken = link_.bind([this] { onSocketError(ERROR_SOCKET_RECV); }),
                   .silent = link_.bind([this] { onSocketError(ERROR_SOCKET_HEART); }),
                   .busy = link_.bind([this] { heard(); })},
                  connectLimit);
  return true;
}

// Only silence is a failure: whatever arrives gives the server its time anew.
void BaseFrame::heard() {
  double first = state_ == Connected ? patience() : TIME_OVER;
  _overHandler.after(_bHasRev ? LongWait : first, [this] {
    if (_bHasRev ? owesMore() : _overCheck) onSocketError(_bHasRev ? ERROR_SOCKET_TIMEOUT : ERROR_SOCKET_TIMEOUT_EX);
  });
}

void BaseFrame::received(const CCmd_Data& message) {
  if (!wanted()) return closeLink();
  if (!std::exchange(_bHasRev, true)) onConnected();
  heard();
  onSocketEvent(message);
}

void BaseFrame::onConnected() {
  TIME_OVER = LongWait;
  _reConnectCount = 0;
  if (_bPlaza) {  // an address that answered comes first next time, but is not retried for this request
    df::LOGONSERVER = current_.domain;
    df::LOGONPORT = current_.port;
    saveAgentPlazaRecord();
  } else {
    for (auto& candidate : _logonList) candidate.bUsed = false;
    tried_.clear();
  }
}

bool BaseFrame::sendSocketData(const CCmd_Data& data) {
  if (!isSocketServer()) {
    report({FrameResult::Failed, "网络断开。"});
    return false;
  }
  say(TAG.c_str(), "send", data.main, data.sub, data.body.size(), "bytes");
  return _socket.send(data);
}

void BaseFrame::setDelayStop(double seconds) {
  delayStop_.stop();
  if (isSocketServer() && seconds >= 0) delayStop_.after(seconds, [this] { onSocketError(ERROR_SOCKET_DELAY_STOP); });
}

void BaseFrame::closeLink() {
  _overHandler.stop();
  delayStop_.stop();
  refresh_.renew();
  link_.renew();
  _socket.close();
  become(None);
  onLinkClosed();
}

void BaseFrame::onCloseSocket() {
  reports_.renew();
  earlyDrops_ = 0;  // the next request counts afresh
  tried_.clear();
  closeLink();
}

void BaseFrame::report(FrameResult result) {
  if (result.code < 0 && result.message.empty()) result.message = "操作失败";  // some servers refuse without a text
  Reply<> later = reports_.bind([this, result] { _callBack(result); });
  Loop::the().post(later);
}

void BaseFrame::finish(FrameResult result) {
  closeLink();
  report(std::move(result));
}

void BaseFrame::onOldVersion() {
  closeLink();
  ServerInfo.onGetVersionInfo(refresh_.bind([this](bool) { report({FrameResult::TooOld, "版本信息不对"}); }));
}

void BaseFrame::logUntaken(const CCmd_Data& message) const {
  say(TAG.c_str(), "not taken", message.main, message.sub, message.body.size(), "bytes");
}

// ---- Fail-over

std::string BaseFrame::wordsFor(Error error) {
  switch (error) {
    case ERROR_SOCKET_TIMEOUT:
      return "当前网络超时，请您检查网络状态或尝试重新登录。";
    case ERROR_SOCKET_CONNECT:
    case ERROR_SOCKET_TIMEOUT_EX:
      return Unreachable;
    default:
      return "与服务器连接失败，请重试。";
  }
}

void BaseFrame::onSocketError(Error error) {
  if (!isSocketServer()) return;
  auto before = state_;
  lastError_ = error;
  say(TAG.c_str(), "error", error);
  closeLink();
  if (!wanted()) return;
  bool broke = _bPlaza && error == ERROR_SOCKET_SERVER;  // by a change of network, say: the server may be well
  if (broke) broke_ = current_;
  if (broke || _bHasRev) earlyDrops_ = Stage::the().now() - connectedAt_ < Steady ? earlyDrops_ + 1 : 0;
  if (earlyDrops_ >= MostEarlyDrops) {  // the server keeps disconnecting
    earlyDrops_ = 0;
    onReConnectFail();
  } else if (!onReConnect(before)) {
    report({FrameResult::Failed, wordsFor(error), error});
  }
}

bool BaseFrame::onConnectPlaza() {
  if (isSocketServer()) return false;
  _reConnectCount = earlyDrops_ = 0;
  tried_.clear();
  broke_.reset();
  _bPlaza = true;
  if (_agentList.empty()) _agentList = loadAgentPlazaRecord();
  Candidate configured{df::LOGONSERVER, 0, df::LOGONPORT};
  _logonList.clear();
  if (!configured.domain.empty() && configured.port) _logonList.push_back(configured);
  for (auto& saved : _agentList)
    if (!saved.sameAddress(configured)) _logonList.push_back(saved);
  if (_logonList.empty()) report({FrameResult::Failed, Unreachable});
  return tryNext();
}

bool BaseFrame::tryNext() {
  auto next = std::ranges::find_if(_logonList, [](auto& candidate) { return !candidate.bUsed; });
  if (next == _logonList.end()) return false;
  next->bUsed = true;
  tried_.push_back(*next);
  return onCreateSocket(next->host(), next->port);
}

bool BaseFrame::onReConnect(LinkState) {
  if (!quiet) TIME_OVER = ShortWait;
  m_bReConnect = true;
  onReConnectEvent(_reConnectCount, _reConnectMax);
  if (tryNext()) return true;
  ++_reConnectCount;
  onFlushAgent();
  return true;
}

void BaseFrame::onFlushAgent() {
  refresh_.renew();
  _overHandler.after(TIME_OVER, [this] { onFlushAgentResult({}); });
  ServerInfo.onFlushAgent(refresh_.bind([this](const std::vector<LogonAgent>& agents) {
    std::vector<Candidate> fresh;
    for (auto& agent : agents) fresh.push_back({agent.domain, 0, agent.port});
    takeAgents(std::move(fresh));
  }));
}

void BaseFrame::takeAgents(std::vector<Candidate> agents) {
  std::erase_if(agents, [](auto& agent) { return agent.domain.empty() || !agent.port; });
  std::ranges::shuffle(agents, dice());  // spreads the clients over the agents
  onFlushAgentResult(std::move(agents));
}

void BaseFrame::onFlushAgentResult(std::vector<Candidate> fresh) {
  refresh_.renew();
  _overHandler.stop();
  std::erase_if(
      fresh, [this](auto& agent) { return std::ranges::any_of(tried_, [&](auto& known) { return known.sameAddress(agent); }); });
  say(TAG.c_str(), "new agents:", fresh.size());
  if (fresh.empty() && broke_) fresh.push_back(*std::exchange(broke_, std::nullopt));
  if (!fresh.empty() || _reConnectCount >= _reConnectMax) _logonList = std::move(fresh);
  for (auto& candidate : _logonList) candidate.bUsed = false;
  if (_logonList.empty())
    onReConnectFail();
  else
    onReConnect(None);
}

void BaseFrame::onReConnectFail() {
  _logonList.clear();
  _reConnectCount = 0;
  TIME_OVER = LongWait;
  report({FrameResult::Failed, Unreachable, lastError_});
}
