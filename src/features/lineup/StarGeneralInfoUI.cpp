#include "features/lineup/StarGeneralInfoUI.h"

#include "config/combat/SkillsConf.h"
#include "engine/scene/Away.h"
#include "engine/widget/ImageView.h"
#include "features/lineup/LineUpEditor.h"
#include "ui/figure/Figure.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

// What came with a new general would cover his card.
void holdMessages(bool held) { setAway(*TipsLayer::Instance().child("tipsLayer"), held); }

}  // namespace

void StarGeneralInfoUI::showById(int id, bool forLineUp, int64_t oid, bool inLineUp) {
    id_ = id;
    oid_ = forLineUp ? oid : 0;
    inLineUp_ = inLineUp;
    Show();
}

void StarGeneralInfoUI::AfterCreate() {
    const StarGeneralRow* known = StarGeneralConf::getInfoByIndex(id_);
    const StarGeneralRow& general = known ? *known : StarGeneralConf::data().front();
    setText("nameTxt", general.name);
    setText("jobTxt", general.jobName);
    setText("descTxt", general.desc);
    get<ImageView>("petType").loadOrStandIn(valueToString("godui/pet/petType", general.job, ".png"));
    for (Node* star : get("stars").children()) star->setVisible(star->tag() <= general.star);
    std::string skills;
    for (const int id : general.skills) {
        if (const auto* skill = SkillsConf::find(id))
            skills += valueToString(skills.empty() ? "技能：" : "、", skill->name);
    }
    setText("skillTxt", skills);
    Widget& stand = get("figure");
    stand.add(makeFigure({.body = general.shape}))->setPosition(stand.width() / 2, 0);
    button("fightBtn", [this] { Close(); });
    holdMessages(oid_ == 0);
}

void StarGeneralInfoUI::BeforeClose() { holdMessages(false); }

void StarGeneralInfoUI::answerTo(LineUpEditor& editor) {
    if (!IsShow()) return;
    setText("fightBtn", inLineUp_ ? "休息" : "出战");
    button("fightBtn", [this, &editor] { editor.selStarInfo(oid_, inLineUp_); });
}

}  // namespace vuro
