/*
 * Draws the overlay of the guild war from the records held in GuildWar: points and clock from the
 * main record, life, neutral unit and buffs from the two camps. Opening it draws what is already
 * held, then each part is redrawn on its own event. The camp panel slides in and out by a button,
 * or is shown alone over a battle; both ways ask the server for the current state. Clocks run as
 * callbacks once a second that go on while they return true.
 */
#include "features/guild/war/FactionFightUI.h"

#include "core/constants/Screen.h"
#include "core/func/Times.h"
#include "engine/Director.h"
#include "engine/widget/ProgressBar.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/frame/Samples.h"
#include "features/guild/frame/SkillTip.h"
#include "features/guild/war/FactionFightGuide.h"
#include "network/NetSend.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/kit/Seconds.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/scene/GameScene.h"

namespace vuro {

using namespace GuildWar;

namespace {

constexpr int kHelpText = 25;
// Three slots are drawn even when empty; a fourth appears only when there are buffs to fill it.
constexpr size_t kBuffSlots = 3, kMostBuffSlots = 4;
constexpr float kFoldedHeight = 860;
constexpr double kFoldSeconds = 0.3;

// Runs backOut in reverse, so folding mirrors unfolding: share 0 still gives 0 and share 1 gives
// 1.
float backIn(float share) { return 1 - ease::backOut(1 - share); }

// False once the time has come.
bool showTimeUntil(Widget& label, int64_t time) {
    const int left = Func::secondsUntil(time);
    // At zero the label keeps its last text, so callers hide the panel around it.
    if (left > 0) label.setText(Func::second2MinSec(left));
    return left > 0;
}

// With start 100 and end 200, the clock shows 10 seconds to go at 90 and 50 left at 150. At 200 it
// shows 0 and goes on, at 201 it writes the closing text and stops.
bool showClock(Widget& label, int64_t start, int64_t end) {
    const int64_t now = Func::getCurServerTime();
    if (now < start) {
        label.setText("准备中 " + Func::second2HouMinSec(double(start - now)));
    } else {
        label.setText(now <= end ? "比赛中 " + Func::second2HouMinSec(double(end - now)) : "比赛已结束");
    }
    return now < start || now <= end;
}

void drawBuff(Widget& slot, const BuffGroup& buff, float tipX) {
    SetWidgetText(&slot, "txtCount", buff.count);
    slot.find("imgIcon")->setVisible(true);
    showSkillWithTip(slot, buff.id, {.pressedScale = 0.95f, .x = tipX});
    // The expiry is copied, because the buff belongs to a list that is gone once SetBuffByData
    // returns.
    nowAndEverySecond(slot, [&slot, expiry = buff.expiry] {
        const bool running = showTimeUntil(*slot.find<Widget>("txtTime"), expiry);
        slot.find("PanelTime")->setVisible(running);
        return running;
    });
}

}  // namespace

// The widget names that differ between the two halves of the panel. The letter completes composed
// names, and `tipX` places the skill tip for each of the three fixed slots.
struct FactionFightUI::Side {
    const char *letter, *timePanel, *fightMarker, *timeLabel;
    std::array<float, kBuffSlots> tipX;
};

FactionFightUI::FactionFightUI() : Page("FactionFightUI") {
    setOverlay();
    setPartOfPlace();
    button("btnOpen", [this] { toggleFold(); });
    button("btnHelp", [] { showHelpText(kHelpText); });
    button("btnGuide", [] { FactionFightGuide::getInstance().Show(); });
}

void FactionFightUI::showSample() {
    const int64_t now = Func::getCurServerTime();
    const auto unit = [](int life) { return Value::table({{"50", life}, {"54", 100}}); };
    const Value buff = Value::table({{"150", 30156}, {"152", now + 95}});
    const Value camp = Value::table({{"12", GuildSamples::kLongestName},
                                     {"40", Value::list({unit(0), unit(35), unit(100)})},
                                     {"41", Value::list({unit(60), unit(100), unit(100)})},
                                     {"42", unit(88)},
                                     {"43", Value::table({{"53", now + 70}})},
                                     {"44", Value::table({{"52", 1}})},
                                     {"21", Value::list({buff, buff})}});
    // The records are set before the page is shown, as AfterCreate already draws from them. The
    // start lies a minute back, so the clock shows a running match.
    SetMainData(Value::table({{"faction_Score", 1280}, {"Score", 160}, {"start", now - 60}, {"end", now + 420}}));
    SetFightData(Value::table({{"30", camp}, {"31", camp}}));
    if (Show()) toggleFold();
}

void FactionFightUI::AfterCreate() {
    RemoveMask();
    SetWindowPos(g_UIPOSTYPE_TOP);
    // The shortcuts hang on the right edge: on a wide screen their last one would lie below the bar.
    const float spare = std::max(Director::windowSize().width - g_BASE_WIDTH, 0.f) / 2;
    // Half of the extra width is added: a window 200 wider than the base moves both parts by 100,
    // a narrower one moves nothing.
    for (const char* part : {"PanelMain", "btnOpen"}) get(part).setX(get(part).position().x + spare);
    // The page starts out folded, so the first press of the button must unfold it.
    unfolded_ = false;
    drawCamps();
    drawMainInfo();
    watch(events().mainChanged, [this] { drawMainInfo(); });
    watch(events().campsChanged, [this] { drawCamps(); });
}

void FactionFightUI::ShowByFight() {
    NetSendScript("CFM_C2S_Fight");
    if (!Show(&sceneLayer(Layer::WinLayer))) return;
    // The points, the clock's surroundings and the fold button are left out here, so the panel is
    // shown directly and `unfolded_` plays no part.
    for (const char* part : {"PanelMain", "btnOpen", "PanelChick"}) get(part).setVisible(false);
    get("PanelInfo").setVisible(true);
}

void FactionFightUI::drawMainInfo() const {
    const FactionFightMainRecord& record = mainRecord();
    setFitted(*bg(), "txtFValue", valueToString("帮派积分 ", record.faction_Score));
    setFitted(*bg(), "txtMeValue", valueToString("个人积分 ", record.Score));
    // Without an end time the clock is left alone. A missing start counts as 0, which makes the
    // match one that has already begun.
    if (!record.end) return;
    Widget& clock = get("txtTitleTs");
    nowAndEverySecond(clock, [&clock, record] { return showClock(clock, record.start.value_or(0), *record.end); });
}

void FactionFightUI::drawCamps() const {
    static constexpr Side kSides[] = {{"L", "PanelDLTime", "PlanelDLFight", "txtDLTime", {-400, -360, -240}},
                                      {"R", "PanelSLTime", "PlanelSLFight", "txtSLTime", {-60, 110, 120}}};
    // The first camp is drawn on the left, the second on the right. The index moves on only in the
    // second call, so the order of the two calls matters.
    for (size_t i = 0; const Side& side : kSides) {
        SetFInfoByData(camps()[i], side);
        SetBuffByData(camps()[i++], side);
    }
}

void FactionFightUI::SetFInfoByData(const FactionFightCamp& camp, const Side& side) const {
    const auto drawLife = [&](const char* row, int number, std::optional<int> percent) {
        // An unknown value leaves bar and text as they are instead of drawing them as 0.
        if (!percent) return;
        get<ProgressBar>(valueToString("prc", row, side.letter, number)).setPercent(float(*percent));
        setText(valueToString("txt", row, side.letter, number), valueToString(*percent, "%"));
    };
    if (camp.guildName) setFitted(*bg(), valueToString("txtFaction", side.letter), *camp.guildName);
    if (camp.neutral) drawNeutral(*camp.neutral, side);
    // Lanes count from 0 and widgets from 1: the first general on the left uses prcGL1 and txtGL1.
    // The loop is bounded by the guards, so there must be at least as many generals.
    for (int lane = 0; lane < std::ssize(camp.guards); ++lane) {
        drawLife("G", lane + 1, camp.generals[lane]);
        drawLife("P", lane + 1, camp.guards[lane]);
    }
    drawLife("H", 1, camp.commander);
}

// While the return time lies ahead, a countdown is shown. The panel's actions are stopped first,
// so an earlier countdown can't go on beside the new one or act on an outdated time.
void FactionFightUI::drawNeutral(const Neutral& neutral, const Side& side) const {
    const bool away = neutral.backAt > Func::getCurServerTime();
    get(side.fightMarker).setVisible(neutral.marked);
    get(side.timePanel).setVisible(away);
    get(side.timePanel).stopAllActions();
    if (!away) return;
    // Side and time are captured by value, so the callback does not depend on the camp record it
    // was started from.
    nowAndEverySecond(get(side.timePanel), [this, side, backAt = neutral.backAt] {
        if (showTimeUntil(get(side.timeLabel), backAt)) return true;
        get(side.timePanel).setVisible(false);
        get(side.fightMarker).setVisible(true);
        // When the time has come the countdown gives way to the fight marker, whatever `marked`
        // said at the start, and the callback ends.
        return false;
    });
}

void FactionFightUI::SetBuffByData(const FactionFightCamp& camp, const Side& side) const {
    const std::vector<BuffGroup> groups = camp.buffGroups();
    Node& panel = get(valueToString("Panel", side.letter, "Buff"));
    panel.removeChildren();
    // No buffs still give 3 slots, 4 give 4, and 6 are cut to 4. Slots beyond the groups stay
    // undrawn clones of PanelUnit.
    for (size_t i = 0; i < std::clamp(groups.size(), kBuffSlots, kMostBuffSlots); ++i) {
        Widget& slot = *panel.add(get("PanelUnit").cloneAs<Widget>(), 0, valueToString("buff", i + 1));
        slot.setVisible(true);
        slot.setPosition(float(i) * slot.width(), 0);
        // There are three tip positions, so a fourth slot shares that of the third.
        if (i < groups.size()) drawBuff(slot, groups[i], side.tipX[std::min(i, kBuffSlots - 1)]);
    }
}

void FactionFightUI::toggleFold() {
    unfolded_ = !unfolded_;
    setText("txtOpen", unfolded_ ? "收 起" : "战 况");
    get("imgStatus").setRotation(unfolded_ ? 180 : 0);
    Node& panel = get("PanelInfo");
    const float x = panel.position().x;
    // A slide still under way has to end here; otherwise the hide at the end of a folding could
    // strike a panel that has just been unfolded again.
    panel.stopAllActions();
    if (unfolded_) {
        NetSendScript("CFM_C2S_Fight");
        panel.setVisible(true);
        // Unfolding starts from the folded height even if the panel was stopped halfway.
        panel.setY(kFoldedHeight);
        panel.runAction(act::moveTo(kFoldSeconds, {x, 0}).eased(ease::backOut));
    } else {
        // The panel is hidden only after it has slid out, so the movement stays visible.
        panel.runAction(act::sequence({act::moveTo(kFoldSeconds, {x, kFoldedHeight}).eased(backIn), act::hide()}));
    }
}

}  // namespace vuro
