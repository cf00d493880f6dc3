// The guild's gathering skills at work: what they bring home, and what the apothecary and the smith make of it.
#include "base/Random.h"
#include "config/guild/GuildRules.h"
#include "config/guild/LifeSkillConf.h"
#include "config/items/ItemsConf.h"
#include "server/Draw.h"
#include "server/features/guild/Roster.h"
#include "server/features/items/Items.h"
#include "server/features/items/Prizes.h"

namespace vuro::server {

namespace {

constexpr int kFineGrade = 70;

// Takes some pieces of one material, and gives one of these by its grade.
struct Craft {
    int kind, pieces;
    std::vector<ItemAmount> plain, fine;
    const char* whenShort;
};

const Craft kBrewing{1,
                     3,
                     {{90001, 2}, {90002, 2}},
                     {{90003, 2}, {90004, 2}, {90006}},
                     "要三株同样的帮派药草。在帮派里学会药草采集，采药时便能得到。"};
const Craft kMelting{2,
                     5,
                     {{609}},
                     {{611}, {612}, {613}, {614}, {615}, {616}},
                     "要五块同样的矿石。在帮派里学会矿石采集，领取矿洞收益时便能得到。"};

std::vector<const ItemRow*> materialsWhere(const std::function<bool(const ItemRow&)>& fits) {
    std::vector<const ItemRow*> materials;
    for (const ItemRow& row : ItemsConf::data()) {
        if (row.type == g_ITEM_TYPE_CAILIAO_ITEM && fits(row)) materials.push_back(&row);
    }
    return materials;
}

void work(Player& player, const Craft& craft) {
    const auto enough = materialsWhere(
        [&](const ItemRow& row) { return row.subType == craft.kind && countOf(player.role, row.id) >= craft.pieces; });
    if (enough.empty()) return player.notice(craft.whenShort);
    // All fine ones bring the same, and so do all plain ones.
    const auto isFine = [](const ItemRow* row) { return row->level >= kFineGrade; };
    const ItemRow* material =
        *std::ranges::max_element(enough, {}, [&](const ItemRow* row) { return std::pair(isFine(row), -row->level); });
    trade(player, Goods::item(material->id, craft.pieces),
          {.items = {anyOf(isFine(material) ? craft.fine : craft.plain)}});
}

}  // namespace

Goods gatheredBy(const Role& role, int lifeSkill, int finds) {
    const int level = lifeSkillOf(role, lifeSkill);
    const auto& yields = LifeSkillConf::getInfoKey(lifeSkill, level)->items;
    const auto materials = materialsWhere([&](const ItemRow& row) {
        return std::ranges::any_of(
            yields, [&](const auto& yield) { return yield.subType == row.subType && yield.level == row.level; });
    });
    Goods found;
    for (; finds > 0 && !materials.empty(); --finds) {
        const bool twice = Random::between(1, 100) <= level * GuildRules::kPercentPerLevel;
        found.items.push_back({anyOf(materials)->id, twice ? 2 : 1});
    }
    return found;
}

void brewHerbs(Player& player) { work(player, kBrewing); }
void meltOres(Player& player) { work(player, kMelting); }

void registerGathering(Server&) {
    for (const Craft& craft : {kBrewing, kMelting}) mustBeOfUse(craft.plain), mustBeOfUse(craft.fine);
}

}  // namespace vuro::server
