#include "features/team/TeamChangeTargetUI.h"

#include "engine/widget/ListView.h"
#include "features/team/TargetList.h"

namespace vuro {

TeamChangeTargetUI::TeamChangeTargetUI() : Page("TeamChangeTargetUI") {
    button("btnSetTarget", [this] {
        TeamRequests::setTarget(chosen_);
        Close();
    });
}

void TeamChangeTargetUI::showTeamChangeTargetUI(TeamTarget proposed) {
    chosen_ = proposed.name() == TeamTarget().name() ? TeamTarget() : proposed;
    Show();
}

void TeamChangeTargetUI::AfterCreate() {
    fillTargetList(get<ListView>("targets"), chosen_, "不设目标", [this](TeamTarget target) {
        chosen_ = target;
        SetDesc();
    });
    watch(Team::getInstance().changed, [this] { SetDesc(); });
    SetDesc();
}

void TeamChangeTargetUI::SetDesc() {
    const TeamConf::Row& row = *TeamConf::getTeamInfo(chosen_.type, chosen_.subType);
    setText("txtChosen", chosen_ == TeamTarget() ? "不设目标" : row.subName);
    setText("txtLeastLevel", valueToString("等级：", row.minLevel, "级以上"));
    setText("txtHours", valueToString("时间：", row.timeStr));
    setText("txtPresent", valueToString("当前目标：", ownTeamTarget().name()));
}

}  // namespace vuro
