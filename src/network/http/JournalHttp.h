#pragma once

#include <cstdint>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// Reports the stages of a player's way into the game to g_PushLog, one form post a record, without retry. A record is
// a flat table of the caller's own fields. Times are wall-clock seconds.
namespace JournalHttp {

inline bool isEnterGameCompleteLog = false;  // this login's "Load" record has been posted
inline int64_t startEnterGameLoad = 0;
inline int64_t g_JiHuoTime = 0;
inline int fakeFightId = 0;  // the last teaching fight

void reset();

Value buildPhoneInfo(Value record = {});  // with the device and channel fields added
void buildPublicTable(Value record, std::string_view kind);
void sendJournalHttp(Value record, std::string_view kind);

void anZhuangLog();  // at every start, until one reply has come
void jiHuoLog();
void gengXinClientLog(Value record = {});
void completeLoginLog(Value record = {});
void zhuCeAccountLog(Value record = {});
void selectServerLog(Value record = {});
void beginChuangJianRoleLog(Value record = {});
// These two take the fields that the record lacks from MyInfo and the clock.
void renZhengAccountLog(Value record = {});
void chuangJianRoleLog(Value record = {});
void enterGameCompleteLog(Value record = {});

// The "Load" record, once a login: both the loading layer and the enter-map handler call both of these.
enum class LoadPoster { LoadingLayer, EnterMap };
void beginEnterGameLoad();
void finishEnterGameLoad(LoadPoster poster);

// The back-end keeps no tutorial, operation or movie journal: these post nothing.
inline void newPlayerGuideLog(const Value&) {}
inline void caoZuoLog(const Value&) {}
inline void caoZuoKeyLog(const Value&) {}
inline void movieFakeFightLog(const Value&) {}

}  // namespace JournalHttp

}  // namespace vuro
