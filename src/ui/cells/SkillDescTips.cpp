#include "ui/cells/SkillDescTips.h"

#include "base/Log.h"
#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "core/constants/Screen.h"
#include "engine/widget/Panel.h"
#include "model/player/OwnSkillText.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/text/MarkupRichText.h"

namespace vuro {

SkillDescTips::SkillDescTips() : BaseUI("SkillDescTips") { init(); }

void SkillDescTips::initView() {
    Panel* catcher = add(make<Panel>(Size(2 * g_BASE_WIDTH, 2 * g_BASE_HEIGHT), kBlack.withAlpha(10)), -1);
    catcher->setAnchor({0.5, 0.5});
    catcher->setPosition(g_BASE_WIDTH / 2, g_BASE_HEIGHT / 2);
    catcher->addTouchListener({.began = [this](Touch&) {
        cclog("点击   touchBegan");
        close();
        return false;
    }});
}

void SkillDescTips::initData(int skillId) {
    const SkillRow& skill = SkillsConf::getSkillById(skillId);
    get("nameLabel").setText(skill.name);

    auto& panel = get("descPanel");
    panel.removeChildren();
    const std::string desc = Func::parseAddtionDesc(Func::parseXingWeiSkillValue(skill.id), 1);
    auto* text = MarkupRichText::createMS(&panel, panel.width() - 10, panel.height(), desc, 20, 5);
    text->setPosition(5, panel.height() + 30);
    resetSize(text->getRichTextHeight() - panel.height() - grown_);
}

void SkillDescTips::resetSize(float moreHeight) {
    grown_ += moreHeight;
    for (Widget* box : {uilayout(), &get("bg")}) box->setSize({box->width(), box->height() + moreHeight});
    for (const char* name : {"nameLabel", "descPanel"}) {
        auto& widget = get(name);
        widget.setY(widget.position().y + moreHeight);
    }
}

void SkillDescTips::close() {
    if (uisys::winUI::isShowUI("HuoLiPK")) {
        UIManager::callUIFunction("HuoLiPK", "clearSkillDescTips");
    } else if (UIManager::isShow("FightActivityPetUI")) {
        UIManager::callUIFunction("FightActivityPetUI", "hideSelectEffect");
    }
    remove();
}

}  // namespace vuro
