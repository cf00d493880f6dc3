/*
 * Shows the seconds until a fallen player revives and lets them pay to revive at once. SetData
 * takes the server's record and either closes the page or stops the player's own character and
 * starts the countdown. Confirming the question only sends the request; the page itself stays
 * until its countdown or a new record closes it.
 */
#include "features/guild/war/FactionFightDead.h"

#include <algorithm>

#include "config/guild/GuildRules.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/TipsLayer.h"
#include "world/object/BaseObject.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kHelpText = 26, kUsualSeconds = 30, kMostSeconds = 3600;

// With 3 pills needed and 1 held, the text names 1 pill and the price of the other 2 in gold. The
// gold is negative when more are held than needed, but the first branch leaves it out.
std::string questionFor(int64_t need, int64_t held) {
    const int64_t gold = (need - held) * GuildRules::kRevivePillPrice;
    if (held >= need) return valueToString("是否消耗", need, "个复活丹立即复活？");
    if (held > 0) return valueToString("是否消耗", held, "个复活丹和", gold, "个元宝立即复活？");
    return valueToString("缺少复活丹，是否花费", gold, "个元宝立即复活？");
}

}  // namespace

FactionFightDead::FactionFightDead() : Page("FactionFightDead") {
    setOverlay();
    setPartOfPlace();
    button("btnFH", [this] { askToRevive(); });
    button("btnHelp", [] { showHelpText(kHelpText); });
}

void FactionFightDead::showSample() {
    if (Show()) SetData({});
}

void FactionFightDead::SetData(const Value& record) {
    const int wait = std::min(record["cd"].toInt(kUsualSeconds), kMostSeconds);
    if (wait <= 0) return Close();
    ObjectMng::objectStopMove(ObjectMng::getSelfObject());
    pillsNeeded_ = std::max(record["n"].toInt(), 1);
    // One second is added and taken off again in the label, so a wait of 30 still shows 0 for a
    // second before the page closes.
    countDown(get("txtTime"), wait + 1,
              [this](int left) { left > 0 ? setText("txtTime", valueToString(left - 1, " 秒")) : Close(); });
}

void FactionFightDead::askToRevive() const {
    const int64_t held = BackpackData::getCountByItemId(GuildRules::kRevivePill);
    TipsLayer::Instance().showWarning(
        {questionFor(pillsNeeded_, held), [] { NetSendScript("CFM_C2S_DelCd"); }, "确定"});
}

}  // namespace vuro
