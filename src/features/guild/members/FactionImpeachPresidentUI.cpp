#include "features/guild/members/FactionImpeachPresidentUI.h"

#include <algorithm>

#include "core/func/RichEscape.h"
#include "core/func/Times.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "ui/kit/Seconds.h"

namespace vuro {

namespace {

constexpr int kNone = 0, kCollecting = 1;
constexpr int64_t kAbsence = 3 * 24 * 3600;

bool mayStart() {
    return std::ranges::none_of(Guild::GetMemberList(), [](const FactionMemberRecord& member) {
        return member.post == GuildPosts::kLeader &&
               (member.online || Func::getCurServerTime() < member.time + kAbsence);
    });
}

std::string rules(int needed) {
    return valueToString(
        "<color=0x630C00FF>需要召集<color=0x1C8203FF>", needed,
        "个</color>（7天内上线人数的一半，不低于总人数的30%）本帮玩家响应弹劾方可成功，弹劾需要在"
        "<color=0x1C8203FF>1小时内</color>响应完成，否则弹劾失败。发起弹劾的玩家在弹劾期间主动离帮，则弹劾失败。"
        "<color=0x1C8203FF>帮主连续三天不上线才能发起弹劾。</color></color>");
}

std::string aboutStarter(const Value& info, std::string_view deed) {
    return valueToString("<color=0x630C00FF><color=0x1C8203FF>", escapeRichText(info["sp_name"].toText()), "</color>",
                         deed, "</color>");
}

}  // namespace

FactionImpeachPresidentUI::FactionImpeachPresidentUI() : Page("FactionImpeachPresidentUI") {
    button("startBtn", [this] {
        NetSendScript(status_ == kCollecting ? "c2s_faction_impch_sign" : "c2s_faction_impch_start");
        Close();
    });
    button("responseBtn", [] { NetSendScript("c2s_faction_impch_sign"); });
}

void FactionImpeachPresidentUI::AfterCreate() {
    watch(Guild::events().cleared, [this] { Close(); });
    NetSendScript("c2s_faction_impch_info");
}

void FactionImpeachPresidentUI::setInfo(const Value& info) {
    if (!IsShow() && (isAwaited("c2s_faction_impch_info") || !Show())) return;
    status_ = info["status"].toInt();
    const bool carried = status_ != kNone && status_ != kCollecting;
    get("startLayer").setVisible(status_ == kNone);
    get("responseLayer").setVisible(status_ == kCollecting);
    get("successLayer").setVisible(carried);
    setText("descPanel", rules(info["nd_cnt"].toInt()));
    if (status_ == kNone) {
        get("startBtn").setBright(mayStart());
        setText("startPanel",
                "<color=0x630C00FF>"
                "目前没有人发起弹劾，少侠是否要发起？\n弹劾成功后你将成为本帮的帮主，原帮主将变为帮众。</color>");
    } else if (carried) {
        setText("successPanel", aboutStarter(info, "弹劾成功，此后72小时内帮主未上线，则弹劾生效。"));
        get("leftTimeTxt").setVisible(info.has("time"));
        countDown("leftTimeTxt", info["time"].toInt64());
    } else {
        setText("responsePanel", aboutStarter(info, "正在发起弹劾，响应弹劾证明你支持发起者对帮主的弹劾举动。"));
        setText("countTxt", fraction(info["cr_cnt"].toInt(), info["nd_cnt"].toInt()));
        countDown("timeTxt", info["time"].toInt64());
    }
}

void FactionImpeachPresidentUI::countDown(const std::string& label, int64_t endsAt) {
    vuro::countDown(get(label), Func::secondsUntil(endsAt),
                    [=, this](int left) { setText(label, Func::second2HouMinSec(left)); });
}

void FactionImpeachPresidentUI::showSample() {
    Show();
    setInfo(Value::table({{"status", kCollecting},
                          {"nd_cnt", 8},
                          {"cr_cnt", 3},
                          {"sp_name", GuildSamples::kLongestName},
                          {"time", Func::getCurServerTime() + 3000}}));
}

}  // namespace vuro
