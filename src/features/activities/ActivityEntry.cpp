/*
 * Draws one calendar entry from its config row, the player's state and the mode that entryModeOf
 * picks. The mode decides which texts, pictures and button appear, while counts and icons come
 * from the row and the state. Visibility is set both ways throughout, because the same entry may
 * be drawn again for another activity.
 */
#include "features/activities/ActivityEntry.h"

#include "base/Clock.h"
#include "features/activities/ActivityBadge.h"
#include "features/activities/ActivityLists.h"
#include "model/activities/Activities.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

// Modes without a text of their own give an empty string, which drawMode takes as the sign to hide
// the label.
std::string stateText(const ActivityRow& row, EntryMode mode) {
    switch (mode) {
        case EntryMode::Locked: return valueToString(row.level, "级开启");
        case EntryMode::Text: return std::string(row.openDesc);
        case EntryMode::Done: return "完成";
        case EntryMode::Opened: return "已开启";
        case EntryMode::Ended: return "已结束";
        default: return {};
    }
}

std::string timeText(const ActivityRow& row, EntryMode mode) {
    if (mode == EntryMode::Time) return std::string(row.openTime);
    if (mode != EntryMode::NotStarted) return {};
    // at() finds the festival because NotStarted comes only from entryModeOf, which has already
    // looked this id up in jrData.
    return Clock::formatLocalTime("%H:%M", static_cast<double>(Activities::jrData().at(row.id).startTime));
}

void drawCounts(Node& entry, const ActivityRow& row) {
    const ActivityState* state = Activities::getActivityDataById(row.id);
    // An activity without a state counts as untouched: with a limit of 5 it shows 0/5.
    const int count = state ? state->count : 0, earned = state ? state->ln : 0;
    SetWidgetText(&entry, "Label_1", row.refreshType == 1 ? "本周" : "次数");
    SetWidgetText(&entry, "cntLabel",
                  row.totalCnt == ActivityRow::kNoLimit ? "无限" : valueToString(count, "/", row.totalCnt));
    SetWidgetText(&entry, "hyLabel", row.totalHyValue == 0 ? "无" : valueToString(earned, "/", row.totalHyValue));
    for (const char* name : {"Label_1", "cntLabel", "Label_2", "hyLabel"})
        SetChildNodeVisible(&entry, name, row.type != ActivityRow::kFestival);
}

void drawMode(Node& entry, const ActivityRow& row, EntryMode mode) {
    const std::string text = stateText(row, mode), time = timeText(row, mode);
    const bool done = mode == EntryMode::Done, go = mode == EntryMode::Go;
    SetWidgetText(&entry, "openDesc", text);
    SetWidgetText(&entry, "timeBmpLabel", time);
    // Left visible for Locked, Time, Text, Opened, NotStarted and Ended, the modes that have
    // something to say in place of the button.
    SetChildNodeVisible(&entry, "descPanel", !done && !go && mode != EntryMode::Blank);
    SetChildNodeVisible(&entry, "openDesc", !text.empty());
    for (const char* name : {"timeBmpLabel", "kqLabel"}) SetChildNodeVisible(&entry, name, !time.empty());
    for (const char* name : {"completeImg", "bgImg_2"}) SetChildNodeVisible(&entry, name, done);
    SetChildNodeVisible(&entry, "jjkqImg", mode == EntryMode::Locked);
    Node& join = *entry.find("cjBtn");
    join.setVisible(go);
    // Go already means that a timed activity is running with attempts left, so only the guild
    // conditions are still to be checked. It is called with false as well, to take away a circle
    // from an earlier drawing.
    Func::SetRedCircle(&join, go && row.type == ActivityRow::kTimed && ActivityBadge::isAllowed(row), {4, 4});
}

}  // namespace

void drawActivityEntry(Node& entry, const ActivityRow& row, bool recommended) {
    entry.setTag(row.id);
    // The name is built from the id, so activity 2003 becomes "activity2003".
    entry.setName(valueToString("activity", row.id));
    entry.find<Widget>("nameLabel")->setText(row.name);
    SetWidgetText(&entry, "teamTypeLabel", row.rwxsTxt);
    showActivityIcon(*entry.find<ImageView>("iconImg"), row);
    showRewardType(*entry.find<ImageView>("rTypeImg"), row);
    drawCounts(entry, row);
    drawMode(entry, row, entryModeOf(row));

    SetChildNodeVisible(&entry, "tuiJianImg", recommended);
    // A reused entry may still run the effect from when it was the recommended one.
    if (!recommended) return particleEffect::stopParticleEffect(&entry);
    // The frame is inset by 2 on each side: an entry of 300 by 100 gets a rectangle of 296 by 96.
    particleEffect::runParticleRect(&entry, 1, Rect(2, 2, entry.width() - 4, entry.height() - 4), 250, true, 0, 2);
}

void showActivityIcon(ImageView& image, const ActivityRow& row) {
    // load reports failure, and the fallback picture then takes the place of a missing icon.
    if (!image.load(valueToString("godui/activity/icon/", row.icon, ".png"))) image.load("res/skillIcon/0.png");
}

void showRewardType(ImageView& image, const ActivityRow& row) {
    image.setVisible(image.load(valueToString("godui/activity/rewardTypeIcon/", row.rewardTypeIcon, ".png")));
}

}  // namespace vuro
