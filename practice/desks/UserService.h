// The answers that all desks of MDM_GP_USER_SERVICE give.
#pragma once
#include "practice/Service.h"
#include "wire/AccountRecords.h"

void answer(Peer& peer, unsigned sub, auto record) { peer.tell(df::MDM_GP_USER_SERVICE, sub, std::move(record)); }
inline void done(Peer& peer, const char* words) { answer(peer, df::SUB_GP_OPERATE_SUCCESS, OperateResult{0, words}); }
inline void refused(Peer& peer, const char* why) { answer(peer, df::SUB_GP_OPERATE_FAILURE, OperateResult{1, why}); }
