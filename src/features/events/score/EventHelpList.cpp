#include "features/events/score/EventHelpList.h"

#include <algorithm>

#include "config/activities/ActivityConf.h"
#include "core/constants/Activities.h"
#include "features/events/parts/EventParts.h"
#include "model/activities/Activities.h"
#include "model/guild/Guild.h"
#include "model/links/Links.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"
#include "world/map/MapClass.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

using namespace Activities;

constexpr float kRowTextWidth = 420, kHeaderWidth = 580;
constexpr std::string_view kInInstance = "副本里不能使用此功能，请先离开副本";

// Empty when the player may go.
std::string_view objectionTo(const ActivityRow& activity) {
    if (!checkActivityOpenById(activity.id)) return "你的等级不足，无法参加";
    if (activity.type == ActivityRow::kTimed && getActivityLeftTimeById(activity.id) == 0)
        return "活动还没开启，无法参加";

    const bool follows = Team::getInstance().getMyLeaveStatus() == 1;
    switch (activity.id) {
        case qiYuanId:
        case xinJiDaMaoXianId: return {};
        case xingJiangXiaFanId:
            if (!checkIsNormalMap()) return kInInstance;
            return follows ? "剿灭幻魔只能组队进行，并且由队长执行" : "";
        case bangPaiRenWuId:
            if (!checkIsNormalMap()) return kInInstance;
            if (Guild::GetFactionId() == 0) return "你还没有加入帮派";
            return follows && activity.teamType == teamType_danRen ? "正在跟随队长（可在队伍面板暂离或退出队伍）" : "";
        default:
            if (follows) return "队员不能进行该操作";
            return checkIsNormalMap() ? "" : kInInstance;
    }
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
    if (!descTxt.empty()) setTextWithin(get("Label_1"), descTxt, kHeaderWidth);
    get("emptyTxt").setVisible(listData.empty());
    const Ref<Node> pattern = get("unitPanel").detach();
    const auto createListUnit = [this](Widget& unit, int index) {
        const Row& row = listData[index];
        unit.setTag(row.hdId);
        setTextWithin(*unit.find<Widget>("descLabel"), row.text, kRowTextWidth);
        unit.find<Widget>("cjBtn")->onClick([this, id = row.hdId] {
            PlayDefSound();
            cjHdBtnClick(id);
        });
    };
    InitGrid(
        get("listPanel"), &listData, pattern->size(), [pattern] { return pattern->cloneAs<Widget>(); }, createListUnit);
}

void EventHelpList::cjHdBtnClick(int activityId) {
    const ActivityRow& activity = *ActivityConf::getDataById(activityId);
    if (const std::string_view objection = objectionTo(activity); !objection.empty())
        return TipsLayer::Instance().showNoticeMsg(std::string(objection));
    const std::string_view link = activityId == xingJiangXiaFanId ? "activity_1009" : activity.dumpUrl;
    if (link.empty()) return;
    FuncKey::goTo(link);
    Close();
    UIManager::closeUI("RewardUI");
}

}  // namespace vuro
