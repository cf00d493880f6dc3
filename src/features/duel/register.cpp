#include "core/Features.h"
#include "core/func/RichEscape.h"
#include "core/func/Times.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

constexpr int kSecondsToAnswer = 30;  // later he could be asked anew

const char* kindOf(int flag) { return flag > 0 ? "擂台比武" : "切磋比试"; }

void fightPkNotice(const NetMessage& frame) {
    const Value& invitation = frame.msg;
    const int flag = invitation["flag"].toInt();
    const auto answer = [cid = invitation["cid"].toInt64(), flag](int reply) {
        return [=] { NetSend(C2S_FIGHTPK_REPLY, Value::table({{"cid", cid}, {"reply", reply}, {"flag", flag}})); };
    };
    const std::string inviter =
        escapeRichText(invitation["name"].toText()) + (invitation["team"].toInt() > 0 ? "的队伍" : "");
    tips::ask({.text = valueToString(inviter, "想邀请你", kindOf(flag), "，是否同意？"),
               .onSure = answer(1),
               .sureText = "同意",
               .onCancel = answer(0),
               .cancelText = "拒绝",
               .timeout = kSecondsToAnswer,
               .about = valueToString("player", invitation["cid"].toInt64())});
}

void fightPkReject(const NetMessage& frame) {
    const Value& refusal = frame.msg;
    const char* kind = kindOf(refusal["flag"].toInt());
    const int64_t until = refusal["t"].toInt64(), now = Func::getCurServerTime();
    if (until == 0) {
        tell(valueToString(escapeRichText(refusal["name"].toText()), "拒绝了你的", kind, "邀请"));
    } else if (until > now) {
        tell(valueToString(kind, "邀请被拒，需要等待", until - now, "秒！"));
    }
}

}  // namespace

void registerDuels(Features& features) {
    features.frame("fightPkNotice", fightPkNotice);
    features.frame("fightPkReject", fightPkReject);
}

}  // namespace vuro
