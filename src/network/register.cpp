#include "core/Features.h"
#include "network/Dispatch.h"
#include "network/NetInfoNotice.h"
#include "network/TChatSocket.h"
#include "network/http/JournalHttp.h"

namespace vuro {

namespace {

// Script messages that go straight to a window's method.
void registerRoutes(Features& features) {
    features.script("SSZH_S2C_1", "ShenShouZhaoHuanUI", "recvUpdateData");
    features.script("SSZH_S2C_2", "ShenShouZhaoHuanUI", "recvData");
    features.script("SSZH_S2C_3", "ShenShouZhaoHuanUI", "recvPrize");
    features.script("SSZH_S2C_4", "ShenShouZhaoHuanUI", "recvEnd");
    features.script("XYCJ_S2C_1", "ShenShouZhaoHuanUI", "recvLotteryData");
    features.script("XYCJ_S2C_2", "ShenShouChouJiangUI", "recvDataRun");
    features.script("L_S2C_M_10_2", "FengCeFanLiUI", "updateData");
}

}  // namespace

// The handlers of the connection itself: `scriptProtocol`, `reloginUser`, the chat lines and the route table.
void registerNetwork(Features& features) {
    features.frame("scriptProtocol", [](const NetMessage& message) { onSubMessageReceive(message.msg); });
    features.frame("reloginUser", [](const NetMessage&) { NetInfoNotice::getInstance().reloginUser(); });
    registerRoutes(features);

    features.script("chatReceived", [](const Value& data) { chat(data["msg"]); });
    features.script("forbid", [](const Value& data) { TChatSocket::getInstance().forbid(data); });
    features.script("LOGIN", [](const Value&) {});  // the chat server's answer, which tells nothing
    features.reset(ResetStage::Models, [] { TChatSocket::getInstance().clearCache(); });
    features.reset(ResetStage::Last, JournalHttp::reset);
}

}  // namespace vuro
