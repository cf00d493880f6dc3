/*
 * Runs the page on which the player raises cultivation skills with contribution plus silver or an
 * item. skills() joins each config row with the player's progress; GuildSkillPage draws the result
 * and calls showExtras for the costs and the item count. A learn button passes the guild check and
 * mayLearn before its request is sent, and celebrate plays the effect once a skill has been
 * raised. The tabs lead to the panels of SkillsUI and close this page.
 */
#include "features/guild/skills/FactionDiscipline.h"

#include "config/guild/FactionSkillEntryConf.h"
#include "config/guild/GuildRules.h"
#include "features/skills/SkillReminder.h"
#include "model/guild/Guild.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "network/http/JournalHttp.h"
#include "ui/cells/ItemGrid.h"
#include "ui/effects/KMEffect.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/notice/Tell.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

using GuildRules::kCultivationItem;

// Sent as the type of c2s_factionSkLearn.
constexpr int kWithSilver = 0, kWithItem = 1;
constexpr int kJobPanel = 1, kHeroPanel = 2, kStarGodPanel = 3;
constexpr int kHelpText = 4, kLevelUpEffect = 111229;
// showExtras finds the item cell again by this tag.
constexpr Node::Tag kItemCell = 100;

}  // namespace

FactionDiscipline::FactionDiscipline() : GuildSkillPage("FactionDiscipline") {
    button("btnXL1", [this] { learn(kWithSilver, 1); });
    button("btnXL10", [this] { learn(kWithSilver, 10); });
    button("btnDYXL1", [this] { learn(kWithItem, 1); });
    button("btnDYXL10", [this] { learn(kWithItem, 10); });
    button("tabJobSk", [this] { toSkills(kJobPanel); });
    button("tabHeroSk", [this] { toSkills(kHeroPanel); });
    button("tabXingShenSk", [this] { toSkills(kStarGodPanel); });
    button("btnHelp", [] { showHelpText(kHelpText); });
}

void FactionDiscipline::AfterCreate() {
    leadBackTo("FactionReward");
    // The cell has to be in place before GuildSkillPage::AfterCreate, which ends in ShowInfo and
    // so in showExtras, where its count is set.
    ItemGrid& pill = *get("PanelItem").add(Func::createItemGridByItemid(kCultivationItem), 0, kItemCell);
    placeInMiddle(pill);
    pill.showTips();
    GuildSkillPage::AfterCreate();
    watch(GuildSkills::events().cultivationRaised, [this](int skillId) { celebrate(skillId); });
    NetSendScript("c2s_getFactionSkList");
    NetSendScript("c2s_getFactionContri");
    JournalHttp::caoZuoLog(Value::table({{"caozuo", "帮派修炼UI"}}));
}

// Here the page shows its tabs in place of the hint. If Show fails, the widgets are not touched.
void FactionDiscipline::ShowBySkill() {
    if (!Show()) return;
    get("tabs").setVisible(true);
    get("txtHint").setVisible(false);
}

std::vector<GuildSkillPage::Skill> FactionDiscipline::skills() const {
    std::vector<Skill> skills;
    for (const auto& row : FactionSkillEntryConf::getData()) {
        const GuildSkills::Progress progress = GuildSkills::cultivation(row.id);
        // Levels count from 1 in the lists: at level 2 the next one needs expList.entry(3), unless
        // progress brings its own upExp. With three entries, level 3 is the top. opensAt and
        // unlocked are separate gates: in GuildSkillPage the first can refuse a tap, the second
        // sets the lock and the level text.
        skills.push_back({.id = row.id,
                          .name = row.name,
                          .desc = row.desc,
                          .icon = valueToString("newui/class/", row.id, ".png"),
                          .lvl = progress.lvl,
                          .reachable = GuildSkills::GetMaxLevel(row.id),
                          .opensAt = progress.level,
                          .exp = progress.exp.value_or(0),
                          .needed = progress.upExp.value_or(row.expList.entry(progress.lvl + 1)),
                          .unlocked = OwnPlayer::getInstance().getSelfLevel() >= row.playerLvList.entry(1),
                          .atTop = progress.lvl >= std::ssize(row.expList),
                          .dot = GuildSkills::checkUpgradeRedCircle(row.id)});
    }
    return skills;
}

// The costs are the same for each skill, so the argument is not needed.
void FactionDiscipline::showExtras(const Skill&) {
    setText("txtNeedBG", GuildRules::kContributionPerLearn);
    setText("txtNeedMoney", GuildRules::kSilverPerLearn);
    get("PanelItem").child<ItemGrid>(kItemCell)->setCount(BackpackData::getCountByItemId(kCultivationItem), true);
    Func::SetRedCircle(&get("tabJobSk"), SkillReminder::getRedCircleFlag());
}

void FactionDiscipline::learn(int way, int times) const {
    // Membership is checked ahead of the cost, and a player without a guild is led to the guild
    // list instead.
    if (Guild::GetFactionId() == 0) {
        tell("请先加入帮派后再进行修炼吧！");
        UIManager::showUI("FactionList");
    } else if (mayLearn(times)) {
        // kEachTapCounts applies to a single learn only; a batch of ten passes false.
        NetSendScript("c2s_factionSkLearn", Value::table({{"id", chosen().id}, {"type", way}, {"cnt", times}}),
                      times == 1 && kEachTapCounts);
    }
}

void FactionDiscipline::celebrate(int skillId) const {
    // The player may have picked another skill since, and the effect belongs on the icon of the
    // one raised.
    if (skillId != chosen().id) return;
    Widget& icon = get("imgIcon");
    PlayLevelUpSound();
    icon.add(KMEffect::create(kLevelUpEffect))->setPosition(icon.size().center());
}

void FactionDiscipline::toSkills(int panel) {
    // Each panel has its own bar: the hero one needs myPM() above 0, the star god one at least
    // g_PLAYER_XING_SHEN_TYPE. A refusal leaves this page open.
    if (panel == kHeroPanel && ObjectManager::myPM() <= 0) return tell("80级转职为英雄后开放");
    if (panel == kStarGodPanel && ObjectManager::myPM() < g_PLAYER_XING_SHEN_TYPE) return tell("110级转职为星神后开放");
    UIManager::callUIFunction("SkillsUI", "showUIByTab", panel);
    Close();
}

}  // namespace vuro
