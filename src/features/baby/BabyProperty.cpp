#include "features/baby/BabyProperty.h"

#include "config/combat/AbilityConf.h"
#include "config/words/FilterFontConf.h"
#include "config/words/NameFiltersConf.h"
#include "core/func/RichEscape.h"
#include "core/func/Strings.h"
#include "core/platform/ShareSDKInterface.h"
#include "engine/widget/Button.h"
#include "engine/widget/CheckBox.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ProgressBar.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/ShareBabyUI.h"
#include "features/baby/points/BabyPointSetUI.h"
#include "features/baby/raising/BabyEnergy.h"
#include "features/baby/raising/BabyFeed.h"
#include "features/baby/raising/BabyTrain.h"
#include "features/bag/Bag.h"
#include "model/baby/BabyRequests.h"
#include "model/player/OwnOid.h"
#include "ui/figure/Figure.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"

namespace vuro {
namespace {

using namespace BabyWidgets;

constexpr int kHelpText = 67;
constexpr int kDerived = 2, kRates = 3;                          // types of attributes
constexpr int kLife = 5, kMaxLife = 6, kMana = 7, kMaxMana = 8;  // their indexes
constexpr int kAptitudeOrder[] = {0, 4, 1, 3, 2};
constexpr int kSkillCells = 15, kSkillColumns = 5;
constexpr int kPointsWithoutDot = 5;
constexpr float kFigureScale = 1.5f, kFigureAngle = 15;

std::string_view GetSexName(int sex) { return sex == 1 ? "男" : "女"; }

ProgressBar& addBar(Node& panel, int index, std::string_view name, double value, double most, std::string_view text) {
    const Widget& row = addUnit(panel, "BabyPropertySkillUnit", index, 1);
    part(row, "txtName").setText(name);
    part(row, "txtValue").setText(text);
    auto& bar = part<ProgressBar>(row, "proValue");
    bar.setPercent(most > 0 ? float(100 * value / most) : 0);
    return bar;
}

std::string shownAttribute(int index, double value) {
    return AbilityKeysConf::changeDataByIndex(index, value).toText();
}

std::string refusalOfWord(std::string_view word) {
    return "宝贝名称有过滤字#red" + escapeRichText(word) + "#white，请重新输入";
}

// Empty for a good name.
std::string objectionToName(const std::string& name) {
    if (Func::getGBKCharNumber(name) > BabyRules::kWidestName) return "最大只能输入6个中文字符或者12个纯英文字符。";
    if (name.find(' ') != std::string::npos) return "宝贝名称含空格，请重新输入";
    if (const auto word = FilterFontConf::checkFilterByWordEx(name)) return refusalOfWord(*word);
    if (const auto sign = Func::checkSpecialCharByTxt(name))
        return "宝贝名含有非法字符#red" + escapeRichText(sign->character) + "#white，请重新输入";
    if (const auto hit = NameFiltersConf::checkFilterByWord(name)) return refusalOfWord(hit->word);
    return {};
}

}  // namespace

BabyProperty::BabyProperty() : BabyTabPage("BabyProperty") {
    helpButton("btnHelp", kHelpText);
    helpButton("czDescBtn", "BabyFightSetDesc");
    button("btnRename", [this] {
        auto& box = get<EditBox>("txtBabyName");
        box.text() == BabyData::GetData().name.value_or("") ? box.open() : finishRenaming(true);
    });
    button("btnPY", [] { BabyTrain::getInstance().Show(); });
    button("btnWS", [] { BabyFeed::getInstance().Show(); });
    button("btnGH", [] { BabyEnergy::getInstance().Show(); });
    button("btnSetPoint", [] { BabyPointSetUI::getInstance().Show(); });
    button("btnShare", [] { ShareBabyUI::getInstance().Show(); });
    button("babyEquipBtn", [] { Bag::showByPetOid(ownOid); });
    button("btnProDesc", [this] { SetProTab(kDescription); });
    button("btnProSkill", [this] { SetProTab(kSkills); });
    button("btnViewAdv", [this] {
        g_BABY_PROPERTY_MORE = g_BABY_PROPERTY_MORE == kBase ? kDetail : kBase;
        ShowDesc();
    });
    // The tick waits for the server's word.
    button("czCheckBox", [this] {
        const bool fights = BabyData::GetData().fights;
        get<CheckBox>("czCheckBox").setSelected(fights);
        BabyRequests::setFight(!fights);
    });
}

void BabyProperty::AfterCreate() {
    AddTabListener(g_BABY_TAB_INFO);
    get<EditBox>("txtBabyName").onEdit([this](EditEvent event, bool byKey) {
        if (event == EditEvent::Return) finishRenaming(byKey);
    });
    get("btnShare").setVisible(ShareSDKInterface::isChannelSupport());
    watchBaby([this] { SetData(); });
    SetData();
}

void BabyProperty::SetData() {
    InitBabyInfo();
    SetProTab(g_BABY_PROPERTY_TAB);
    checkBtnSetPointRedCircle();
}

void BabyProperty::InitBabyInfo() {
    const BabyRecord& baby = BabyData::GetData();
    if (auto& box = get<EditBox>("txtBabyName"); !box.isOpen()) {
        box.setText(baby.name.value_or(""));
        setText("btnRename", "改名");
    }
    if (baby.degree) setText("txtDegree", valueToString("战力:", *baby.degree));
    if (baby.satiety) setText("txtBS", valueToString(*baby.satiety, "/", g_BABY_MAXBSD));
    if (baby.level) setText("txtCZ", valueToString(BabyRules::GetChengZhang(*baby.level), "(", *baby.level, "级)"));
    setText("txtSex", GetSexName(baby.sex));
    setText("txtZJ", BabyData::GetZhuanJingName(baby.specialty));
    get<CheckBox>("czCheckBox").setSelected(baby.fights);
    showFigure();
}

void BabyProperty::showFigure() {
    Node& stand = get("PanelAvatar");
    const int body = BabyData::GetData().body();
    if (stand.tag() == body) return;
    stand.setTag(body);
    stand.removeChildren();
    stand.add(makeFigure({.body = body}))->setFaceAngle(kFigureAngle);
    stand.setScale(kFigureScale);
}

void BabyProperty::SetProTab(SubTab tab) {
    g_BABY_PROPERTY_TAB = tab;
    const auto mark = [this](std::string_view tabButton, std::string_view panel, bool chosen) {
        get<Button>(tabButton).setSelected(chosen);
        get(tabButton).setTouchEnabled(!chosen);
        get(panel).setVisible(chosen);
    };
    mark("btnProDesc", "PanelDesc", tab == kDescription);
    mark("btnProSkill", "PanelSkill", tab == kSkills);
    tab == kDescription ? ShowDesc() : ShowSkill();
}

void BabyProperty::ShowDesc() {
    const bool base = g_BABY_PROPERTY_MORE == kBase;
    get("PanelBaseDesc").setVisible(base);
    get("PanelDetailDesc").setVisible(!base);
    setText("btnViewAdv", base ? "详细属性" : "基础属性");
    if (!BabyData::GetData().attributes) return;
    if (!base) return showAttributes("PanelAdvInfo", kRates);
    showLifeBars();
    showAttributes("PanelBaseInfo", kDerived);
}

void BabyProperty::showLifeBars() {
    Node& panel = get("PanelHpSP");
    panel.removeChildren();
    const auto add = [&](int place, std::string_view name, int index, int maxIndex) -> ProgressBar& {
        const BabyRecord& baby = BabyData::GetData();
        const double value = baby.attribute(index).value_or(0), most = baby.attribute(maxIndex).value_or(100);
        return addBar(panel, place, name, value, most,
                      shownAttribute(index, value) + "/" + shownAttribute(maxIndex, most));
    };
    add(0, "生命值", kLife, kMaxLife).setBarImage("newui/role/bar_shengming.png");
    add(1, "技能值", kMana, kMaxMana).setBarImage("baby/mana.png");
}

void BabyProperty::showAttributes(std::string_view panelName, int abilityType) {
    Node& panel = get(panelName);
    panel.removeChildren();
    for (int place = 0; const AbilityRow& ability : AbilityKeysConf::getTbData()) {
        const bool hasBar = ability.index >= kLife && ability.index <= kMaxMana;
        if (ability.abilityType != abilityType || ability.show != 1 || hasBar) continue;
        const Widget& row = addUnit(panel, "BabyPropertyDescUnit", place++, 2, {10, 10});
        const double value = BabyData::GetData().attribute(ability.index).value_or(0);
        part(row, "txtName").setText(ability.name);
        part(row, "txtValue").setText(shownAttribute(ability.index, value));
    }
}

void BabyProperty::ShowSkill() {
    showSkillCells();
    Node& panel = get("PanelInfo");
    panel.removeChildren();
    const auto& aptitudes = BabyData::GetData().aptitudes;
    if (!aptitudes) return;
    for (int place = 0; const int index : kAptitudeOrder) {
        const int value = (*aptitudes)[index], top = BabyRules::kTopAptitudes[index];
        addBar(panel, place++, g_BABY_ZIZHI_NAME_TB[index], value, top, thousandths(value) + "/" + thousandths(top));
    }
}

void BabyProperty::showSkillCells() {
    const BabyRecord& baby = BabyData::GetData();
    std::vector<int> skills;
    for (const BabySkills* kind : {&baby.combatSkills, &baby.otherSkills}) {
        for (const auto& [id, level] : *kind) skills.push_back(id);
    }
    Node& panel = get("PanelList");
    panel.removeChildren();
    for (int place = 0; place < kSkillCells; ++place) {
        Widget& cell = addUnit(panel, "BabySkillIconUnit", place, kSkillColumns, {14, 4});
        const bool held = place < std::ssize(skills);
        part(cell, "imgIcon").setVisible(held);
        shrinkWhilePressed(part(cell, "PanelChick"), cell, 0.95f);
        if (!held) continue;
        showSkillIcon(cell, skills[place]);
        onTap(part(cell, "PanelChick"), [id = skills[place]] { showSkillTip(id); });
    }
}

void BabyProperty::checkBtnSetPointRedCircle() {
    Func::SetRedCircle(&get("btnSetPoint"), BabyData::getPetPoint() > kPointsWithoutDot);
}

// What was typed waits for Enter or the button. Then the box shows the old name until the server has taken the new one.
void BabyProperty::finishRenaming(bool accepted) {
    auto& box = get<EditBox>("txtBabyName");
    const std::string typed = box.text(), present = BabyData::GetData().name.value_or("");
    setText("btnRename", accepted || typed == present ? "改名" : "确定");
    if (!accepted) return;
    box.setText(present);
    if (typed == present) return;
    const std::string objection = objectionToName(typed);
    objection.empty() ? BabyRequests::rename(typed) : tell(objection);
}

}  // namespace vuro
