#include "features/skills/SkillsUI.h"

#include "config/combat/SkillsConf.h"
#include "config/combat/skills/CharacterSkillsConf.h"
#include "core/constants/Player.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ListView.h"
#include "features/skills/SkillLevelUp.h"
#include "features/skills/SkillReminder.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/JobSkills.h"
#include "model/skills/ObjSkillData.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/baseFunc.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/page/Tabs.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

constexpr float kIconScale = 0.86f;
constexpr Color kLockedTint{120, 120, 120};
constexpr Vec2 kDotOffset{-10, -10};
constexpr int64_t kWorthAQuestion = 50'000;  // silver

// Empty for a panel that is open to the player.
std::string_view refusalOf(int panel) {
    if (panel == SkillsUI::kHero && ObjectManager::myPM() <= 0) return "80级转职为英雄后开放";
    if (panel == SkillsUI::kStarGod && ObjectManager::myPM() < g_PLAYER_XING_SHEN_TYPE) return "110级转职为星神后开放";
    return {};
}

// What the skill lacks that can be raised next.
std::string objectionToAll() {
    const ObjSkillData::Skills* skills = ObjSkillData::getInstance().getSkillInfoByOid(OwnPlayer::getInstance().oid());
    if (!skills || skills->empty()) return {};
    const auto nearness = [](const auto& skill) {
        const auto raise = JobSkills::nextRaise(skill.first);
        return std::pair(JobSkills::obstacleTo(skill.first), raise ? -raise->roleLevel : 0);
    };
    const int nearest = std::ranges::max_element(*skills, {}, nearness)->first;
    return valueToString(SkillsConf::getSkillById(nearest).name, "：", SkillLevelUp::objectionTo(nearest));
}

void raiseAll() {
    const int64_t silver = JobSkills::priceOfAll().money;
    if (silver < kWorthAQuestion) return JobSkills::requestRaiseAll();
    TipsLayer::Instance().showWarning(valueToString("是否花费", silver, "银两升级技能？"), JobSkills::requestRaiseAll);
}

}  // namespace

SkillsUI::SkillsUI() : Page("SkillsUI") { button("btnAllLevelUp", raiseAll); }

void SkillsUI::showUIByTab(int panel) {
    if (Show()) HidePanel(panel);
}

void SkillsUI::HidePanel(int panel) {
    if (IsShow()) choosePanel(std::clamp<int>(panel, kJob, kStarGod));
}

void SkillsUI::AfterCreate() {
    OwnPlayer& me = OwnPlayer::getInstance();
    job_ = CharacterSkillsConf::getInfoByJob(me.getSelfJob()) ? me.getSelfJob() : 1;
    for (Node* tab : get("tabs").children())
        button(tab->name(), [this](Widget& tapped) { choosePanel(int(tapped.tag())); });
    watch(me.numbersChanged, [this] { refresh(); });
    watch(ObjSkillData::getInstance().changed, [this](int64_t) { refresh(); });
    choosePanel(kJob);
}

void SkillsUI::choosePanel(int panel) {
    if (panel == kDiscipline) {
        if (!GameFunctionOpen::checkOpenFactionDiscipline(true)) return;
        Close();
        UIManager::callUIFunction("FactionDiscipline", "ShowBySkill");
    } else if (const std::string_view refusal = refusalOf(panel); !refusal.empty()) {
        tell(refusal);
    } else {
        panel_ = panel;
        draw();
    }
}

void SkillsUI::draw() {
    const CharacterSkillsRow& tree = *CharacterSkillsConf::getInfoByJob(job_);
    selectTab(get("tabs").children(), panel_);
    get("btnAllLevelUp").setVisible(panel_ == kJob);
    for (int type = 1; type <= tree.kTypes; ++type) {
        if (panel_ == kJob) {
            drawColumn(type, tree.skillTypeName[type - 1], tree.skillList(type));
        } else if (type != 2) {
            drawColumn(type, {}, {});
        } else {
            panel_ == kHero ? drawColumn(type, "英雄", tree.heroskill) : drawColumn(type, "星神", tree.xingShenSkill);
        }
    }
    refresh();
}

void SkillsUI::drawColumn(int number, std::string_view title, std::span<const int> skills) {
    const std::string column = valueToString("type", number);
    get(column).setVisible(!skills.empty());
    setText(column + "__title", title);
    auto& list = get<ListView>(column + "__skills");
    list.clear();
    list.jumpToTop();
    for (int id : skills) {
        Widget& row = *list.append(loadLayout("SkillRow"));
        row.setTag(id);
        if (number == 1 && id == skills.front()) row.setName("firstSkill");  // for the tutorial
        row.find<Widget>("name")->setText(SkillsConf::getSkillById(id).name);
        baseFunc::createSkillIcon(row.find("icon"), id, {.scale = kIconScale});
        onTap(row, [id] { SkillLevelUp::getInstance().showSkill(id); });
    }
}

void SkillsUI::refresh() {
    const OwnPlayer& me = OwnPlayer::getInstance();
    setText("txtSkillPoint", valueToString("技能点 ", me.mMeInfo.sp));
    setText("txtMoney", valueToString("银两 ", me.getSelfMoney()));
    const SkillRaise all = JobSkills::priceOfAll();
    setText("txtPriceOfAll",
            all.points > 0 ? valueToString("需", all.points, "技能点、", all.money, "银两") : objectionToAll());
    get("txtPriceOfAll").setVisible(panel_ == kJob);
    get("btnAllLevelUp").setBright(all.points > 0);
    Func::SetRedCircle(&get("tabJobSk"), JobSkills::CheckCanLevelUp());
    bool canCultivate = false;
    SkillReminder::asking(canCultivate);
    Func::SetRedCircle(&get("tabDiscipline"), canCultivate);
    for (int type = 1; type <= CharacterSkillsRow::kTypes; ++type) {
        for (Node* row : get<ListView>(valueToString("type", type, "__skills")).entries())
            refreshRow(*row, int(row->tag()));
    }
}

void SkillsUI::refreshRow(Node& row, int skillId) const {
    const int level = JobSkills::levelOf(skillId);
    const auto opens = CharacterSkillsConf::getInfoByJob(job_)->openLevelOf(skillId);
    row.find<Widget>("level")->setText(level > 0 ? valueToString(level, "级")
                                       : opens   ? valueToString(*opens, "级开放")
                                                 : "未习得");
    for (Node* icon : row.find("icon")->children()) icon->setTint(level > 0 ? kWhite : kLockedTint);
    Func::SetRedCircle(&row, JobSkills::obstacleTo(skillId) == JobSkills::Obstacle::None, kDotOffset);
}

}  // namespace vuro
