// Every conversation with a server: finds an address that answers, guards the wait, reports how it ended.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "floor/base/Life.h"
#include "floor/stage/Timer.h"
#include "wire/Conversation.h"

struct FrameResult {
  enum { TooOld = -100, Failed = -1, Done = 1 };  // TooOld: this program is; a frame may name further codes
  int code = 0;
  std::string message = {};
  uint16_t error = 0;  // BaseFrame::ERROR_*, when the line itself failed
};

struct Candidate {  // an address to try
  std::string domain;
  uint32_t addr = 0;
  uint16_t port = 0;
  bool bIP = false;  // go to addr, not to domain
  bool bUsed = false;
  std::string host() const;
  bool sameDoor(const Candidate& other) const { return host() == other.host() && port == other.port; }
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
  static inline double TIME_OVER = LongWait;  // shared: while one link looks for another way, nobody waits long

  explicit BaseFrame(Reply<FrameResult> callback = {}) : callBack_(std::move(callback)) {}
  BaseFrame(const BaseFrame&) = delete;
  virtual ~BaseFrame() = default;

  void setCallBack(Reply<FrameResult> callback) { callBack_ = std::move(callback); }
  Reply<int, int> onReConnectEvent;  // the line is being sought again: rounds so far, rounds at most

  // To the log-on server. What begins is reported once when it ends, and so is what cannot begin; only a second conversation
  // while one is under way is refused without a report.
  bool onConnectPlaza();
  bool isSocketServer() const { return state_ != None; }
  void onCloseSocket();  // the owner no longer wants it: nothing more is reported
  bool sendSocketData(const CCmd_Data&);
  void setDelayStop(double seconds);         // in the background a link lives so much longer; below 0: it stays
  void setScocketDelayTime(double seconds);  // from now on so long without a message is a lost line, heartbeats or not

 protected:
  virtual void onConnectCompeleted() = 0;  // the line stands: time for the first request
  virtual void onSocketEvent(const CCmd_Data&) = 0;
  virtual bool onReConnect(LinkState before);  // false: no other way is tried, the failure is reported
  virtual void onReConnectFail();
  virtual void onFlushAgent();
  virtual void onLinkClosed() {}
  virtual bool wanted() const { return static_cast<bool>(callBack_); }
  virtual std::vector<Candidate> loadAgentPlazaRecord() const;
  virtual void saveAgentPlazaRecord() const;

  bool onCreateSocket(const std::string& host, uint16_t port);
  void onFlushAgentResult(std::vector<Candidate> fresh);
  void closeLink();
  void report(FrameResult);  // in the next turn, never inside the call that caused it
  void finish(FrameResult);  // the last answer
  void onOldVersion();       // the same for a program that is too old, once the newest versions are known
  void logUntaken(const CCmd_Data&) const;
  static constexpr char BadAnswer[] = "服务器回答有误，请重试。";
  void fail(Error);
  static std::string wordsFor(Error);

  std::string TAG = "BaseFrame";
  std::vector<Candidate> logonList_;
  bool bPlaza_ = false;  // the line goes to the log-on server
  bool overCheck_ = true;
  bool longLived_ = false;  // heartbeats watch the line
  int reConnectCount_ = 0, reConnectMax_ = 0;
  bool m_bReConnect = false;
  Error lastError_ = ERROR_NULL;  // what ended the line before

 private:
  void become(LinkState);
  void received(const CCmd_Data&);
  void onConnected();
  void startWatchdog();
  bool tryNext();
  void takeAgents(std::vector<Candidate>);

  Reply<FrameResult> callBack_;
  Conversation socket_;
  LinkState state_ = None;
  Candidate current_;
  std::vector<Candidate> agentList_;  // those that answered on earlier days
  std::vector<Candidate> tried_;      // since this search began: no refresh brings them again
  bool bHasRev_ = false;
  double since_ = 0, delayTime_ = 0;
  int cuts_ = 0;  // links in a row that broke off soon after their first answer
  Timer overHandler_, delayStop_, idle_;
  Life link_, refresh_, reports_;
};
