#include "features/events/score/EventHelpList.h"

#include <algorithm>

#include "config/activities/ActivityConf.h"
#include "features/activities/Joining.h"
#include "model/activities/Activities.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using namespace Activities;

// Null when the player may go.
const char* objectionTo(const ActivityRow& activity) {
    if (!checkActivityOpenById(activity.id)) return "你的等级不足，无法参加";
    if (activity.type == ActivityRow::kTimed && getActivityLeftTimeById(activity.id) == 0)
        return "活动还没开启，无法参加";
    return objectionToGoing(activity);
}

}  // namespace

EventHelpList::EventHelpList(std::string className, bool countsPoints)
    : BasePage(std::move(className)), countsPoints_(countsPoints) {
    setLayout("EventHelpList");
}

void EventHelpList::showUiByData(const Value& activities, const Value& counts, std::string_view description) {
    if (!activities.isTable()) return;
    Close();
    listData.clear();
    for (const auto& [key, rule] : activities.entries()) {
        const ActivityRow* activity = ActivityConf::getDataById(key.toInt());
        if (!activity || rule.isNothing()) continue;
        Row& row = listData.emplace_back(Row{activity->id, std::string(activity->name)});
        if (!countsPoints_) continue;
        row.text += valueToString("（已完成", counts.get(key).toInt64(), "/", rule["21"].toInt64(), "）每次",
                                  rule["20"].toInt64(), "积分");
    }
    std::ranges::sort(listData, {}, &Row::hdId);
    descTxt = description;
    Show();
}

void EventHelpList::showSample() {
    Value activities;
    for (const int id : {1001, 1005, 1009, 1014, 1016, 1017})
        activities.set(std::to_string(id), Value::table({{"20", 5}, {"21", 20}}));
    showUiByData(activities, Value::table({{"1001", 12}}), {});
}

void EventHelpList::AfterCreate() {
    if (!descTxt.empty()) setText("Label_1", descTxt);
    get("emptyTxt").setVisible(listData.empty());
    InitGrid(get("listPanel"), &listData, *get("unitPanel").detach(), [this](Widget& unit, int index) {
        const Row& row = listData[index];
        unit.setTag(row.hdId);
        unit.find<Widget>("descLabel")->setText(row.text);
        onTap(*unit.find<Widget>("cjBtn"), [this, id = row.hdId] { cjHdBtnClick(id); });
    });
}

void EventHelpList::cjHdBtnClick(int activityId) {
    const ActivityRow& activity = *ActivityConf::getDataById(activityId);
    if (const char* objection = objectionTo(activity)) return tell(objection);
    if (!followLinkOf(activity)) return;
    Close();
    UIManager::closeUI("RewardUI");
}

}  // namespace vuro
