/*
 * Draws a list of skills and the details of the selected one for the pages derived from it. They
 * supply the entries through skills() and fill their own widgets in showExtras. AfterCreate loads
 * the data, builds the rows and watches the models; redraw then repeats the load, so data is a
 * snapshot that each change replaces whole. mayLearn is the check that the derived pages make
 * before they send a request.
 */
#include "features/guild/skills/GuildSkillPage.h"

#include "config/guild/GuildRules.h"
#include "config/rewards/OtherKindsConf.h"
#include "core/constants/Items.h"
#include "engine/widget/ProgressBar.h"
#include "features/guild/frame/Samples.h"
#include "features/purchase/Purchase.h"
#include "model/guild/Guild.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

constexpr Vec2 kDotOffset{-10, -10};

// The bar's picture has no room for a sliver.
float shownPercent(int64_t exp, int64_t needed) {
    // Rounded down, 3 or less shows as empty and 4 to 6 as 6: 1 of 30 is 3.33 and gives 0, while 1
    // of 20 is 5 and gives 6. Experience beyond the need stops at 100, and a need of 0 gives an
    // empty bar.
    const double percent = needed > 0 ? std::floor(100. * static_cast<double>(exp) / static_cast<double>(needed)) : 0;
    return percent <= 3 ? 0 : static_cast<float>(std::clamp(percent, 6., 100.));
}

std::string bonusAt(int level) { return valueToString(level * GuildRules::kPercentPerLevel, "%"); }

}  // namespace

GuildSkillPage::GuildSkillPage(std::string className) : GuildWindow(std::move(className)) {
    button("addMoneyBtn", [] { Purchase::showStarGeneralBuyById(g_ITEM_YIN_QIAN_DAI, 1); });
}

void GuildSkillPage::showSample() {
    // The sample guild is joined before Show, since the page reads the guild's numbers as it is
    // created.
    GuildSamples::join();
    Show();
}

void GuildSkillPage::AfterCreate() {
    Selected = 0;
    // Filled before the rows are built and before ShowInfo, as both read it.
    data = skills();
    rows_.build(get("PanelList"), &data, [this](Button& cell, int index) { drawCell(cell, index); });
    // Levels, progress and funds come from different models, and a change in one can alter both
    // the cells and the details, so each signal redraws the whole page.
    for (Signal<>* change :
         {&GuildSkills::events().changed, &Guild::events().contributionChanged, &Guild::events().recordChanged,
          &OwnPlayer::getInstance().numbersChanged, &BackpackData::events().changed})
        watch(*change, [this] { redraw(); });
    ShowInfo();
}

void GuildSkillPage::redraw() {
    data = skills();
    rows_.update();
    ShowInfo();
}

void GuildSkillPage::drawCell(Button& cell, int index) {
    const Skill& skill = data[index];
    SetImg(&cell, "icon", skill.icon);
    SetWidgetText(&cell, "txtName", skill.name);
    SetWidgetText(&cell, "txtLevel", skill.unlocked ? valueToString(skill.lvl, "级") : "未开放");
    cell.find("imgLock")->setVisible(!skill.unlocked);
    cell.setSelected(index == Selected);
    Func::SetRedCircle(&cell, skill.dot, kDotOffset);
    onTap(cell, [this, index] {
        // The entry is read again by index at the tap, since redraw replaces the vector and a
        // captured reference would dangle. With opensAt at 30, level 29 is refused before Selected
        // changes and level 30 passes.
        if (const int level = data[index].opensAt; level > OwnPlayer::getInstance().getSelfLevel())
            return tell(valueToString("主角到达#red", level, "#white级开放"));
        Selected = index;
        redraw();
    });
}

void GuildSkillPage::ShowInfo() {
    const Skill& skill = chosen();
    SetImg(bg(), "imgIcon", skill.icon);
    setText("PanelDetail__txtName", skill.name);
    setText("txtDesc", skill.desc);
    setText("txtMyLv", valueToString("Lv.", skill.lvl));
    setText("txtMaxLv", valueToString("Lv.", skill.reachable));
    setText("txtOld", bonusAt(skill.lvl));
    setText("txtNew", bonusAt(skill.lvl + 1));
    setText("txtExp", fraction(skill.exp, skill.needed));
    get<ProgressBar>("barExp").setPercent(shownPercent(skill.exp, skill.needed));
    get("imgLvup").setVisible(!skill.atTop && skill.reachable > skill.lvl);
    // At the top there is no next level, so the bar, its text and the next bonus are hidden,
    // although they were filled above.
    for (const char* part : {"barExp", "txtExp", "Image_103", "txtNew"}) get(part).setVisible(!skill.atTop);
    setText("txtMaxTips", skill.atTop ? "已升至顶级" : "");
    for (const char* learn : {"btnXL1", "btnXL10", "btnDYXL1", "btnDYXL10"}) {
        // A derived page need not have all four buttons, so a missing one is skipped. They are
        // only dimmed here; it is mayLearn that turns the tap down.
        if (Widget* way = bg()->find<Widget>(learn)) way->setBright(!skill.atTop);
    }
    setText("txtMyMoney", OwnPlayer::getInstance().getSelfMoney());
    setText("txtMyBG", Guild::GetMyContri());
    setText("txtDYNeedBG", GuildRules::kContributionPerLearn);
    showExtras(skill);
}

bool GuildSkillPage::mayLearn(int times) const {
    // A batch must be affordable as a whole: ten learns need ten times the contribution. Silver
    // and items are not checked here.
    const bool canPay = Guild::GetMyContri() >= times * GuildRules::kContributionPerLearn;
    // The top level is reported ahead of a lack of contribution, since more contribution would not
    // help there.
    if (chosen().atTop) {
        tell("已升至顶级");
    } else if (!canPay) {
        tell(OtherKindsConf::getDataByIndex(OtherKindsConf::kLackOfContribution)->p1);
    }
    return canPay && !chosen().atTop;
}

}  // namespace vuro
