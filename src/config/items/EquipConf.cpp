#include "config/items/EquipConf.h"

#include <utility>

#include "config/items/StarMaterials.h"

namespace vuro {
namespace {

constexpr int kMostStars = 5;

// The line of each slot rises by the same steps.
struct Step {
    int quality, star, level;
    int (*material)(int quality, int slot);
    int materialQuality, materials, sands;
    SmallList<EquipProperty, 4> propertys;
};

using StarMaterials::essence, StarMaterials::scroll, StarMaterials::kSlots, StarMaterials::kQualities;

constexpr Step kLine[] = {
    {0, 0, 1, scroll, 0, 1, 1, {{8, 0}}},
    {0, 1, 1, essence, 0, 2, 3, {{8, 150}}},
    {0, 2, 5, scroll, 1, 1, 2, {{8, 200}}},
    {1, 1, 10, essence, 1, 2, 4, {{7, 300}, {8, 300}}},
    {1, 2, 15, essence, 1, 3, 6, {{8, 400}, {4, 5000}}},
    {1, 3, 20, scroll, 2, 1, 3, {{8, 400}, {4, 5000}}},
    {2, 1, 25, essence, 2, 2, 5, {{20, 20}}},
};
constexpr int kStepsALine = std::size(kLine), kFirstQualityWithStones = 2;

constexpr std::string_view kDescByQuality[kQualities] = {"铸着贪狼星纹，初入江湖的好汉都从它用起。",
                                                         "以虎骨为梁，带着它，寻常野兽不敢近身。",
                                                         "盘着一条降服的蛟龙，留有镶嵌星石的孔位。"};
constexpr int kFirstIconBySlot[kSlots] = {10000, 101101, 101200, 100300, 100400, 100500};

constexpr auto kNames = Table::make<kSlots * kQualities>([](int i) {
    return EquipLines::nameOf({1, i / kQualities, i % kQualities});
});

constexpr auto kSteps = Table::make<kSlots * kStepsALine>([](int i) {
    const int slot = i / kStepsALine;
    const Step& step = kLine[i % kStepsALine];
    EquipRow row{.id = 1001 + 10 * slot + step.quality,
                 .star = step.star,
                 .quality = step.quality,
                 .level = step.level,
                 .name = kNames[slot * kQualities + step.quality],
                 .desc = kDescByQuality[step.quality],
                 .icon = kFirstIconBySlot[slot] + step.quality,
                 .materials = {{step.material(step.materialQuality, slot), step.materials},
                               {StarMaterials::sand(step.materialQuality), step.sands}},
                 .propertys = step.propertys,
                 .type = slot};
    if (step.quality >= kFirstQualityWithStones) {
        row.stoneType = {2, 4};
        row.maxStoneLv = {2014, 2038};
        row.stoneInlayDesc = "本装备最高可镶嵌最高2级宝石。宝石取下后进入背包，无任何损耗。";
    }
    return row;
});
constexpr auto kByStep = [](const EquipRow& row) { return std::pair(row.id, row.star); };
static_assert(Table::isSorted(kSteps, kByStep));

constexpr auto kMaterials = Table::make<StarMaterials::kAll.size()>([](int i) {
    const StarMaterials::Material& each = StarMaterials::kAll[i];
    return EquipMaterialRow{each.id, each.name, each.madeOf, each.stages, each.id};
});
static_assert(Table::isSorted(kMaterials));

}  // namespace

std::span<const EquipRow> EquipConf::data() { return kSteps; }

const EquipRow* EquipConf::getEquipDataById(int id, int star) {
    return Table::find(kSteps, std::pair(id, star), kByStep);
}

const EquipRow* EquipConf::nextStep(int id, int star) {
    if (!getEquipDataById(id, star)) return nullptr;
    const EquipRow* nextStar = getEquipDataById(id, star + 1);
    return nextStar ? nextStar : getEquipDataById(id + 1, 1);
}

std::map<int, int> EquipConf::getEquipPropertys(int id, int star) {
    std::map<int, int> sums;
    const EquipRow* last = getEquipDataById(id, star);
    if (!last) return sums;
    for (int stepId = id - last->quality; stepId <= id; ++stepId) {
        for (int stepStar = 1; stepStar <= (stepId == id ? star : kMostStars); ++stepStar) {
            const EquipRow* step = getEquipDataById(stepId, stepStar);
            if (!step) continue;
            for (const auto& [key, value] : step->propertys) sums[key] += value;
        }
    }
    return sums;
}

std::span<const EquipMaterialRow> EquipMaterialsConf::data() { return kMaterials; }

const EquipMaterialRow* EquipMaterialsConf::getEquipMaterialsDataById(int itemId) {
    return Table::find(kMaterials, itemId);
}

}  // namespace vuro
