#include "config/items/EquipConf.h"

#include <utility>

#include "config/Table.h"

namespace vuro {
namespace {

constexpr int kMostStars = 5;
constexpr std::string_view kWolf = "盔上铸着贪狼星纹，初入江湖的好汉都从它戴起。",
                           kTiger = "以虎骨为梁，戴上它，寻常野兽不敢近身。";

constexpr EquipRow kSteps[] = {
    {1001, 0, 0, 1, "贪狼头盔", kWolf, 10000, {{1000, 1}, {1012, 1}}, {{8, 0}}},
    {1001, 1, 0, 1, "贪狼头盔", kWolf, 10000, {{1006, 2}, {1012, 3}}, {{8, 150}}},
    {1001, 2, 0, 5, "贪狼头盔", kWolf, 10000, {{1013, 1}, {1025, 2}}, {{8, 200}}},
    {1002, 1, 1, 10, "伏虎头盔", kTiger, 10001, {{1019, 2}, {1025, 4}}, {{7, 300}, {8, 300}}},
    {1002, 2, 1, 15, "伏虎头盔", kTiger, 10001, {{1019, 3}, {1025, 6}}, {{8, 400}, {4, 5000}}},
    {1002, 3, 1, 20, "伏虎头盔", kTiger, 10001, {{1026, 1}, {1038, 3}}, {{8, 400}, {4, 5000}}},
    {1003,
     1,
     2,
     25,
     "降龙头盔",
     "盔顶盘着一条降服的蛟龙，留有镶嵌星石的孔位。",
     10002,
     {{1032, 2}, {1038, 5}},
     {{20, 20}},
     {2, 4},
     {2014, 2038},
     "本装备最高可镶嵌最高2级宝石。宝石取下后进入背包，无任何损耗。"},
};
constexpr auto kByStep = [](const EquipRow& row) { return std::pair(row.id, row.star); };
static_assert(Table::isSorted(kSteps, kByStep));

constexpr EquipMaterialRow kMaterials[] = {
    {1000, "白色头盔卷轴"},
    {1001, "白色衣服卷轴"},
    {1002, "白色武器卷轴"},
    {1003, "白色腰带卷轴"},
    {1004, "白色护腕卷轴"},
    {1005, "白色鞋子卷轴"},
    {1006, "白色头盔精华"},
    {1007, "白色衣服精华"},
    {1008, "白色武器精华"},
    {1009, "白色腰带精华"},
    {1010, "白色护腕精华"},
    {1012, "白色星砂"},
    {1013, "绿色头盔卷轴", {{1000, 2}, {1012, 1}}},
    {1019, "绿色头盔精华", {{1006, 3}}},
    {1025, "绿色星砂", {{1012, 3}}},
    {1026, "蓝色头盔卷轴", {{1013, 2}, {1025, 1}}},
    {1032, "蓝色头盔精华", {{1019, 3}}},
    {1038, "蓝色星砂", {{1025, 2}}},
};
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
