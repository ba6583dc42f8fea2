// The base of every link to a server: finds an address that answers, applies the timeouts, and reports the result.
//
// When an address fails, onSocketError calls onReConnect, which connects to the next one of _logonList. When all were tried,
// onFlushAgent asks for fresh ones, and onFlushAgentResult begins again with those. With none left, onReConnectFail reports.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "floor/base/Life.h"
#include "floor/stage/Timer.h"
#include "wire/Conversation.h"

struct FrameResult {
  enum { TooOld = -100, Failed = -1, Done = 1 };  // TooOld: the client needs an update. A frame may add codes
  int code = 0;
  std::string message = {};
  uint16_t error = 0;  // BaseFrame::ERROR_*, when the connection itself failed
};

struct Candidate {  // an address to try
  std::string domain;
  uint32_t addr = 0;
  uint16_t port = 0;
  bool bIP = false;  // go to addr, not to domain
  bool bUsed = false;
  std::string host() const;
  bool sameAddress(const Candidate& other) const { return host() == other.host() && port == other.port; }
};

class BaseFrame {
 public:
  enum Error : uint16_t {
    ERROR_NULL,
    ERROR_SOCKET_CREATE,
    ERROR_SOCKET_TCPV,
    ERROR_SOCKET_CONNECT,
    ERROR_SOCKET_SEND,
    ERROR_SOCKET_RECV,
    ERROR_SOCKET_TIMEOUT,
    ERROR_SOCKET_SERVER,
    ERROR_SOCKET_LISTENER,
    ERROR_SOCKET_HEART,
    ERROR_SOCKET_DELAY_STOP,
    ERROR_SOCKET_TIMEOUT_EX,
  };
  enum LinkState { None, Connecting, Connected };
  static constexpr double LongWait = 20;
  static constexpr double ConnectLimit = 10;
  static constexpr double AnswerTime = 10;  // timeout of a request on an open link, where no wait layer covers it
  static constexpr char NoAnswer[] = "当前网络超时，请重试。";  // for a request that times out on an open link
  static constexpr char MayBeDone[] = "网络连接失败，操作可能已经完成，请先核对！";  // for a request that is never sent twice
  static inline double TIME_OVER = LongWait;  // timeout of all links; shortened while any but a quiet one fails over

  explicit BaseFrame(Reply<FrameResult> callback = {}) : _callBack(std::move(callback)) {}
  BaseFrame(const BaseFrame&) = delete;
  virtual ~BaseFrame() = default;

  void setCallBack(Reply<FrameResult> callback) { _callBack = std::move(callback); }
  Reply<int, int> onReConnectEvent;    // reconnecting: rounds so far, rounds at most
  double connectLimit = ConnectLimit;  // seconds for each address; a phone without a network waits as long for one
  bool quiet = false;                  // the player does not wait for it

  // Connects to the log-on server. The result is reported once, also when the attempt cannot start. Only a call during a running
  // request is refused without a report.
  bool onConnectPlaza();
  bool isSocketServer() const { return state_ != None; }
  void onCloseSocket();  // cancels: nothing more is reported
  bool sendSocketData(const CCmd_Data&);
  void setDelayStop(double seconds);  // closes after so many seconds in the background; negative cancels that

 protected:
  virtual void onConnectCompeleted() = 0;  // connected: send the first request here
  virtual void onSocketEvent(const CCmd_Data&) = 0;
  virtual bool onReConnect(LinkState before);  // false: no retry, the failure is reported
  virtual void onReConnectFail();
  virtual void onFlushAgent();
  virtual void onLinkClosed() {}
  virtual double patience() const { return TIME_OVER; }  // for the first answer, when connected
  virtual bool owesMore() const { return !longLived_; }  // its first answer was not the last: silence is still a failure
  virtual bool wanted() const { return static_cast<bool>(_callBack); }
  virtual std::vector<Candidate> loadAgentPlazaRecord() const;
  virtual void saveAgentPlazaRecord() const;

  bool onCreateSocket(const std::string& host, uint16_t port);
  void onFlushAgentResult(std::vector<Candidate> fresh);
  void closeLink();
  void heard();
  void report(FrameResult);  // calls back in the next turn, never inside the caller
  void finish(FrameResult);  // closes the link and reports
  void onOldVersion();       // fetches the newest versions, then reports TooOld
  void logUntaken(const CCmd_Data&) const;
  static constexpr char BadAnswer[] = "服务器响应异常，请重试。";
  void onSocketError(Error);
  static std::string wordsFor(Error);

  std::string TAG = "BaseFrame";
  std::vector<Candidate> _logonList;
  bool _bPlaza = false;     // its server is a log-on server
  bool _overCheck = true;   // false: the first answer may take any time
  bool longLived_ = false;  // the connection uses heartbeats
  int _reConnectCount = 0, _reConnectMax = 0;
  bool m_bReConnect = false;      // it has failed over; the room's link reads and clears this
  Error lastError_ = ERROR_NULL;  // why the last connection ended

 private:
  void become(LinkState);
  void received(const CCmd_Data&);
  void onConnected();
  bool tryNext();
  void takeAgents(std::vector<Candidate>);

  Reply<FrameResult> _callBack;
  Conversation _socket;
  LinkState state_ = None;
  Candidate current_;
  std::vector<Candidate> _agentList;  // saved addresses that answered in earlier runs
  std::vector<Candidate> tried_;      // addresses tried in this search; a refreshed list skips them
  std::optional<Candidate> broke_;    // the log-on server whose line broke: asked again when nobody else is left
  bool _bHasRev = false;              // this connection has brought a message
  double connectedAt_ = 0;
  int earlyDrops_ = 0;  // consecutive connections that broke soon
  Timer _overHandler, delayStop_;
  Life link_, refresh_, reports_;
};
