// Name, food, training, specialty, making and potential points.

#include "base/Random.h"
#include "config/combat/ExpConf.h"
#include "config/combat/baby/BabyEnergyConf.h"
#include "config/items/ItemsConf.h"
#include "config/words/NameFiltersConf.h"
#include "core/constants/Baby.h"
#include "core/func/Strings.h"
#include "server/Goods.h"
#include "server/features/baby/BabyActions.h"

namespace vuro::server::baby {
namespace {

using BabyRules::kPointsPerLevel;
using BabyRules::sum;

constexpr int kHungerOfMaking = 20, kMostAtOnce = 10;
constexpr int kExpOfTraining[] = {200, 1000, 5000};  // as BabyRules::kTrainingItems

// How many items the request offers, but no more than are needed; 0, after a notice, when the player lacks some.
int offered(Player& player, int itemId, const Value& request, int needed = kMostAtOnce) {
    const int asked = request["count"].toInt(), count = std::min(asked, needed);
    const std::string objection =
        asked == 1 || asked == kMostAtOnce ? objectionTo(player, Goods::item(itemId, count)) : "数量有误";
    return refuse(player, objection) ? 0 : count;
}

int64_t expNeeded(const Baby& baby) { return expConf::getBabyMaxExp(baby.level).value_or(0); }

int topLevel(const Baby& baby) { return g_BABY_MAXLEVEL - (baby.school.GetKeCurrCount() < g_BABY_NEEDLEARN); }

bool canBeTrained(const Baby& baby) {
    return baby.level < g_BABY_MAXLEVEL && (baby.level < topLevel(baby) || baby.exp < expNeeded(baby));
}

void addExp(Baby& baby, int64_t exp) {
    for (baby.exp += exp; baby.level < topLevel(baby) && baby.exp >= expNeeded(baby); ++baby.level)
        baby.exp -= expNeeded(baby);
    baby.exp = baby.level == g_BABY_MAXLEVEL ? expNeeded(baby) : std::min(baby.exp, expNeeded(baby));
}

int freePoints(const Role& role, const Baby& baby) { return role.level * kPointsPerLevel - sum(baby.points); }

}  // namespace

void rename(Player& player, Baby& baby, const Value& request) {
    const std::string name = request["name"].toText();
    if (name.empty()) return player.notice("宝贝名称不能为空");
    if (Func::getGBKCharNumber(name) > BabyRules::kWidestName || name.find(' ') != std::string::npos ||
        Func::checkSpecialCharByTxt(name) || checkName(name))
        return player.notice("不能使用这个名称");
    baby.name = name;
    player.notice("改名成功");
}

void setFight(Player& player, Baby& baby, const Value& request) {
    baby.fights = request["flag"].toInt() != 0;
    if (baby.fights) player.notice("宝贝会在场边候命，战斗中点“召唤”即可上场");
}

// What it can't eat stays in the bag.
void feed(Player& player, Baby& baby, const Value& request) {
    if (baby.satiety >= g_BABY_MAXBSD) return player.notice("宝贝已吃饱喝足，不需要喂食");
    const int eaten = offered(player, BabyRules::kFood, request, BabyRules::foodFor(baby.satiety));
    if (eaten > 0 && pay(player, Goods::item(BabyRules::kFood, eaten)))
        baby.satiety = std::min(baby.satiety + eaten * BabyRules::kSatietyOfFood, g_BABY_MAXBSD);
}

void train(Player& player, Baby& baby, const Value& request) {
    const auto item = std::ranges::find(BabyRules::kTrainingItems, request["item_id"].toInt());
    if (item == BabyRules::kTrainingItems.end()) return player.notice("这件物品不能用来培养宝贝");
    if (!canBeTrained(baby)) return player.notice("宝贝现在无法继续培养");
    if (baby.satiety <= 0) return player.notice("宝贝太饿了，请先喂食");
    const int exp = kExpOfTraining[item - BabyRules::kTrainingItems.begin()] * baby.satiety / g_BABY_MAXBSD;
    const int count = offered(player, *item, request);
    Baby trained = baby;
    int used = 0;
    for (; used < count && canBeTrained(trained); ++used) addExp(trained, exp);
    if (used == 0 || !pay(player, Goods::item(*item, used))) return;
    baby = trained;
    player.notice(valueToString("宝贝获得", exp * used, "培养经验"));
}

void changeSpecialty(Player& player, Baby& baby, const Value&) {
    if (!pay(player, Goods::item(BabyRules::kSpecialtyPill))) return;
    const int kinds = int(BabyEnergyConf::data().size());
    baby.specialty = (baby.specialty - 1 + Random::between(1, kinds - 1)) % kinds + 1;
    player.notice(valueToString("宝贝的专精变成了", BabyEnergyConf::getInfo(baby.specialty)->name));
}

void make(Player& player, Baby& baby, const Value&) {
    if (baby.level < g_BABY_MAKENEEDLEVEL) return player.notice("宝贝还太小，不会制造");
    if (baby.makingsLeft <= 0) return player.notice("今日已制造过了，明天再来吧");
    if (baby.houseVitality < g_BABY_MAKECOSTHL) return player.notice("房屋活力不足，无法制造");
    if (baby.satiety < g_BABY_MAKENEEDFEED) return player.notice("宝贝太饿了，请先喂食");
    const BabyEnergyRow* specialty = BabyEnergyConf::getInfo(baby.specialty);
    if (!specialty) specialty = &BabyEnergyConf::data().front();
    const auto made = specialty->yields.entry(Random::between(1, int(specialty->yields.size())));
    if (!grant(player, Goods::item(made.id, made.count))) return;
    --baby.makingsLeft;
    baby.satiety -= kHungerOfMaking;
    baby.houseVitality -= g_BABY_MAKECOSTHL;
    player.notice(valueToString("宝贝制造出了", ItemsConf::getItemsDataByItemId(made.id)->name, "×", made.count));
}

void spendPoints(Player& player, Baby& baby, const Value& request) {
    const BabyPoints added = BabyRules::pointsFrom(request["point"]);
    if (std::ranges::min(added) < 0 || sum(added) > freePoints(player.role, baby)) return player.notice("潜力点不足");
    for (size_t i = 0; i < added.size(); ++i) baby.points[i] += added[i];
}

void setAutoPlan(Player& player, Baby& baby, const Value& request) {
    const BabyPoints shares = BabyRules::pointsFrom(request["auto_plan"]);
    if (std::ranges::min(shares) < 0 || (sum(shares) != 0 && sum(shares) != kPointsPerLevel))
        return player.notice("加点方案有误");
    baby.autoPlan = shares;
    followAutoPlan(player.role, baby);
}

void followAutoPlan(const Role& role, Baby& baby) {
    const int rounds = std::max(freePoints(role, baby), 0) / kPointsPerLevel;
    for (size_t i = 0; i < baby.points.size(); ++i) baby.points[i] += rounds * baby.autoPlan[i];
}

void washPoints(Player& player, Baby& baby, const Value&) {
    if (sum(baby.points) == 0) return player.notice("你还没有分配过属性点，无需洗点");
    if (pay(player, Goods::item(g_ITEM_YI_SUI_DAN))) baby.points = baby.autoPlan = {};
}

}  // namespace vuro::server::baby
