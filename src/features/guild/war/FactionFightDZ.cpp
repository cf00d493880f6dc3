/*
 * Lists the days of the league schedule and the pairings of the selected one. Opening the page
 * builds both lists, draws what is already held and asks for the schedule; the answers arrive
 * through the two watched events. Selecting a day whose pairings are not held sends a request, and
 * its answer is drawn only if that day is still selected. The pairing rows read `pairings_` by
 * index, so it has to be refilled before they are updated.
 */
#include "features/guild/war/FactionFightDZ.h"

#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/WidgetHelpers.h"
#include "world/map/MapClass.h"

namespace vuro {

using namespace GuildLeague;

namespace {

void drawSide(const Node& row, int number, const FactionFightSide& side) {
    const std::string icon = valueToString("imgStatus", number);
    setFitted(row, valueToString("txtFacName", number), side.name);
    SetWidgetText(&row, valueToString("txtTeam", number), GetNameByTeam(side.tier));
    row.find(icon)->setVisible(side.result != FactionFightSide::kNoResult);
    // The last branch also catches kNoResult, which does not show because the icon has just been
    // hidden.
    SetImg(&row, icon,
           side.result == FactionFightSide::kDraw  ? "res/newui/factionfight/icon_ping.png"
           : side.result == FactionFightSide::kWin ? "res/newui/factionfight/icon_sheng.png"
                                                   : "res/newui/factionfight/icon_fu.png");
}

void drawPairing(Button& row, const FactionFightPairing& pairing) {
    drawSide(row, 1, pairing.left);
    // An empty side stands in for the absent opponent, so both halves of the row go through the
    // same drawing.
    drawSide(row, 2, pairing.right.value_or(FactionFightSide()));
    SetWidgetText(&row, "txtVS", pairing.right ? "对阵" : "轮空");
    row.setSelected(pairing.isOfOwnGuild());
}

}  // namespace

FactionFightDZ::FactionFightDZ() : LeaguePage("FactionFightDZ", kSchedule) {
    button("btnEnter", [this] { enter(); });
}

void FactionFightDZ::showSample() {
    const Value guilds = sampleGuilds();
    Value pairings = Value::list(), schedule = Value::table();
    for (int i = 1; i <= 7; i += 2) {
        Value pairing = Value::table({{"30", Value(guilds[i]).set("17", i == 5 ? 0 : 1)}});
        // The pairing at 5 gives both guilds the same result, and the one at 7 has no second
        // guild, so the sample covers a bye too.
        pairings.append(i == 7 ? pairing : pairing.set("31", Value(guilds[i + 1]).set("17", i == 5 ? 0 : -1)));
    }
    // Yields the keys 12_2_1, 12_4_1 and so on up to 12_24_1, with the first eight days marked as
    // over.
    for (int day = 1; day <= 12; ++day)
        schedule.set(valueToString("12_", 2 * day, "_1"), Value::table({{"250", day < 9 ? 1 : 0}, {"251", pairings}}));
    SetData(schedule);
    Show();
}

void FactionFightDZ::fill() {
    pairings_.clear();
    // Forgets the day tapped during an earlier opening, so that drawSchedule starts from
    // GetMyIndex again.
    chosen_.clear();
    dayRows_.build(get("PanelDays"), &days(), [this](Button& row, int position) { drawDay(row, position); },
                   {"PanelUnit1", "btnSel"});
    pairingRows_.build(get("PanelPairings"), &pairings_,
                       [this](Button& row, int index) { drawPairing(row, pairings_[index]); },
                       {.unit = "PanelUnit2", .empty = "PanelNoData"});
    drawSchedule();
    watch(events().scheduleChanged, [this] { drawSchedule(); });
    watch(events().dayChanged, [this](int position) {
        dayRows_.update();
        if (position == selected_) drawPairings();
    });
    askForSchedule();
}

void FactionFightDZ::drawSchedule() {
    dayRows_.update();
    // The tapped day is sought by key, because its position may differ in a new schedule. Only the
    // fallback to GetMyIndex scrolls, so a refresh does not move the list under a player who has
    // chosen.
    const auto chosen = std::ranges::find(days(), chosen_, &FactionFightDay::key);
    if (chosen == days().end()) return SetSelectBtnIndex(GetMyIndex(), true);
    SetSelectBtnIndex(int(chosen - days().begin()), false);
}

void FactionFightDZ::drawDay(Button& row, int position) {
    const FactionFightDay& day = days()[position];
    row.find("imgEnd")->setVisible(day.over != 0);
    // Positions count from 0 and labels from 1, padded to two digits: position 8 gives 09,
    // position 9 gives 10.
    SetWidgetText(&row, "txtName", valueToString("场次", position < 9 ? "0" : "", position + 1));
    SetWidgetText(&row, "txtDate", valueToString(day.month, "月", day.day, "日"));
    row.setSelected(position == selected_);
    row.onClick([this, position] {
        pairingRows_.scrollTo(0);
        chosen_ = days()[position].key;
        SetSelectBtnIndex(position, false);
    });
}

void FactionFightDZ::SetSelectBtnIndex(int position, bool scroll) {
    // With an empty schedule even position 0 is past the end, and the selection stays as it was.
    if (position >= std::ssize(days())) return;
    selected_ = position;
    dayRows_.update();
    if (scroll) dayRows_.scrollTo(position);
    days()[position].pairings ? drawPairings() : askForPairings(days()[position]);
}

void FactionFightDZ::drawPairings() {
    // A day without pairings gives an empty list here, for which the rows have PanelNoData.
    pairings_ = days()[selected_].pairings.value_or(std::vector<FactionFightPairing>());
    pairingRows_.update();
}

void FactionFightDZ::enter() {
    if (!needsOrdinaryMap() || !needsNoFight()) return;
    Close();
    NetSendScript("CFM_C2S_ENTER");
}

}  // namespace vuro
