/*
 * Runs the page of the gathering skills, with a grid of the materials that belong to the chosen
 * one. skills() picks each skill's config row at the player's present level; GuildSkillPage draws
 * them and calls showExtras, which rebuilds itemListData, updates the grid and names what the next
 * level brings. The grid reads itemListData by index, so the list has to be complete before the
 * update.
 */
#include "features/guild/skills/FactionLifeSkill.h"

#include <algorithm>

#include "config/guild/GuildRules.h"
#include "config/guild/LifeSkillConf.h"
#include "config/items/ItemsConf.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/tips/SourceTip.h"

namespace vuro {

namespace {

constexpr size_t kLeastCells = 16, kCellsARow = 8;
constexpr int kNamesInLine = 6;

// The best of what a level yields, in one line.
std::string getSkillListName(const LifeSkillConf::Row* row) {
    if (!row) return "已升至顶级";
    // The last yield counts as the best, so the config has to list a level's yields in rising
    // order.
    const auto* best = row->items.empty() ? nullptr : row->items.end() - 1;
    std::string names;
    int count = 0;
    for (const ItemRow& item : ItemsConf::data()) {
        const bool yielded =
            best && item.type == g_ITEM_TYPE_CAILIAO_ITEM && item.subType == best->subType && item.level == best->level;
        // The count runs on past six, so that the end can tell whether names were left out: eight
        // matches give six names and "...".
        if (yielded && ++count <= kNamesInLine) names += valueToString(names.empty() ? "" : ",", item.name);
    }
    return names.empty() ? "暂无可采集材料" : names + (count > kNamesInLine ? "..." : "");
}

}  // namespace

FactionLifeSkill::FactionLifeSkill() : GuildSkillPage("FactionLifeSkill") {
    button("btnDYXL1", [this] { learn(1); });
    button("btnDYXL10", [this] { learn(10); });
    button("btnHelp", [] { Func::showHelpDescByKey("FactionLifeSkill"); });
}

void FactionLifeSkill::AfterCreate() {
    const auto cells = [this] {
        // Rounds up to whole rows of 8, with 16 cells at least: 17 materials give 24 cells, 5 give
        // 16.
        return std::max(kLeastCells, (itemListData.size() + kCellsARow - 1) / kCellsARow * kCellsARow);
    };
    leadBackTo("FactionReward", true);
    // Built before GuildSkillPage::AfterCreate, since that reaches showExtras, which updates this
    // grid.
    itemListView.build(get("itemListPanel"), cells, [this](Button& cell, int index) { drawMaterial(cell, index); });
    GuildSkillPage::AfterCreate();
    watch(Guild::events().cleared, [this] { Close(); });
    NetSendScript("c2s_fct_lvsk_list");
}

std::vector<GuildSkillPage::Skill> FactionLifeSkill::skills() const {
    const int playerLevel = OwnPlayer::getInstance().getSelfLevel();
    std::vector<Skill> skills;
    for (const auto& row : LifeSkillConf::data()) {
        const GuildSkills::Progress progress = GuildSkills::lifeSkill(row.id);
        // The config has a row for each level of a skill. Only the one at the player's level is
        // kept, so a skill without such a row is not listed.
        if (row.level != progress.lvl) continue;
        // A skill is at its top when the config has no row for the next level.
        skills.push_back({.id = row.id,
                          .name = row.name,
                          .desc = row.desc,
                          .icon = valueToString("skillIcon/", row.icon, ".png"),
                          .lvl = row.level,
                          .reachable = GuildRules::reachableLifeSkillLevel(playerLevel),
                          .exp = progress.exp.value_or(0),
                          .needed = row.maxExp,
                          .unlocked = playerLevel >= row.unlockLv,
                          .atTop = !LifeSkillConf::getInfoKey(row.id, row.level + 1)});
    }
    return skills;
}

void FactionLifeSkill::showExtras(const Skill& chosen) {
    // The chosen entry was made by skills() from a row with this id and level, so the lookup finds
    // one.
    const auto& yields = LifeSkillConf::getInfoKey(chosen.id, chosen.lvl)->items;
    itemListData.clear();
    for (const ItemRow& item : ItemsConf::data()) {
        // The sub-type alone puts a material on the list; sub-type and level together mark it as
        // gathered. If the yields hold sub-type 3 at level 2 only, the level 3 material of that
        // sub-type is listed but locked.
        const auto ofItsKind = [&](const auto& yield) { return yield.subType == item.subType; };
        const auto isIt = [&](const auto& yield) { return ofItsKind(yield) && yield.level == item.level; };
        if (item.type == g_ITEM_TYPE_CAILIAO_ITEM && std::ranges::any_of(yields, ofItsKind))
            itemListData.push_back({item.id, item.icon, std::ranges::any_of(yields, isIt)});
    }
    // Gathered materials move to the front, and the config's order is kept within both groups.
    std::ranges::stable_partition(itemListData, &Material::gathered);
    itemListView.update();
    const std::string now = getSkillListName(LifeSkillConf::getInfoKey(chosen.id, chosen.lvl));
    const std::string next = getSkillListName(LifeSkillConf::getInfoKey(chosen.id, chosen.lvl + 1));
    // Equal lines mean that the next level brings no better material, so the text names the higher
    // chance of a double yield instead.
    setFitted(*bg(), "txtNextItems", "下一级：" + (next == now ? "双份机会更高" : next));
}

void FactionLifeSkill::drawMaterial(Button& cell, int index) const {
    // Cells past the end of the list are padding from the rounding: they show no icon and take no
    // taps.
    const Material* material = index < std::ssize(itemListData) ? &itemListData[index] : nullptr;
    cell.find("icon")->setVisible(material != nullptr);
    cell.find("imgLock")->setVisible(material && !material->gathered);
    if (!material) return cell.setTouchEnabled(false);
    SetImg(&cell, "icon", valueToString("itemsIcon/", material->icon, ".png"));
    // The id is copied, as showExtras rebuilds itemListData and the pointer would not outlive
    // that.
    cell.onClick([id = material->id] { SourceTip{.itemId = id}.show(); });
}

void FactionLifeSkill::learn(int times) const {
    if (!mayLearn(times)) return;
    NetSendScript("c2s_fct_lvsk_learn", Value::table({{"id", chosen().id}, {"cnt", times}}),
                  times == 1 && kEachTapCounts);
}

}  // namespace vuro
