/*
 * Shows how a grab ended, as a win with its amount or a failure with its reason. Both windows open
 * themselves in SetData and keep the packet's id, which their details button sends to ask about
 * that packet.
 */
#include "features/guild/packets/HongBaoResults.h"

#include "config/social/HongBaoMsgConf.h"
#include "features/guild/frame/Samples.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {

namespace {

void askForDetails(int64_t packetId) { NetSendScript("c2s_hongbao_info", Value::table({{"id", packetId}})); }

void giveThanks() {
    constexpr int kGuildChannel = 1;
    // One random line is drawn and sent in both text fields, so the two cannot differ.
    const std::string_view thanks = HongBaoMsgConf::getRandom().msg;
    NetSend(C2S_SAY, Value::table({{"type", kGuildChannel}, {"msg", thanks}, {"nf_msg", thanks}, {"oids", ""}}));
}

}  // namespace

HongBaoSuc::HongBaoSuc() : Page("HongBaoSuc") {
    button("btnDetails", [this] { askForDetails(packetId_); });
    button("btnThanks", [this] {
        giveThanks();
        Close();
    });
}

void HongBaoSuc::SetData(const Value& result) {
    if (!IsShow() && !Show()) return;
    // Kept for btnDetails, which is bound in the constructor and reads the id only when tapped.
    packetId_ = result["2"].toInt64();
    setText("txtSender", result["3"].toText() + "的红包");
    setText("txtAmount", valueToString(result["5"].toInt64(), "元宝"));
}

void HongBaoSuc::showSample() { SetData(Value::table({{"2", 1}, {"3", GuildSamples::kLongestName}, {"5", 88}})); }

HongBaoFail::HongBaoFail() : Page("HongBaoFail") {
    button("btnDetails", [this] { askForDetails(packetId_); });
}

void HongBaoFail::SetData(const Value& result) {
    if (!IsShow() && !Show()) return;
    packetId_ = result["2"].toInt64();
    // Field 5 is the reason here, not an amount as in HongBaoSuc; without it the text says that
    // the packet has been used up.
    setText("txtReason", result.has("5") ? result["5"].toText() : "手慢了，红包派完了");
}

void HongBaoFail::showSample() { SetData(Value::table({{"2", 1}})); }

}  // namespace vuro
