#include "server/features/baby/Baby.h"

#include "base/Random.h"
#include "config/combat/ExpConf.h"
#include "config/combat/baby/BabyLearnConf.h"
#include "config/combat/baby/BabySkillConf.h"
#include "config/combat/pets/PetSuperSkillConf.h"
#include "config/guide/FunOpenTipsConf.h"
#include "config/items/ItemsConf.h"
#include "core/constants/Baby.h"
#include "network/Protocol.h"
#include "server/Draw.h"
#include "server/Goods.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/baby/BabyActions.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Prizes.h"
#include "server/features/world/ServicePrices.h"

namespace vuro::server {
namespace {

constexpr int kParentLevel = FunOpenTipsConf::levelOf(FunOpenTipsConf::kBaby);
constexpr int kShowBaby = 200;  // the request of a link in the chat
constexpr int kDailyHunger = 20, kDailyVitality = 200;
constexpr int kBaseAttribute = 10;
// Food, a toy, two kinds of secret books and a star-energy card.
constexpr ItemAmount kWelcomeGift[] = {{BabyRules::kFood, 3, true},
                                       {BabyRules::kTrainingItems[0], 10, true},
                                       {6186, 5, true},
                                       {6201, 3, true},
                                       {7000, 1, true}};
constexpr std::string_view kNames[] = {"小丫头", "小石头"};  // by sex

constexpr std::pair<int, baby::Action*> kActions[] = {
    {g_BABY_CODE_LEARN, baby::learn},
    {g_BABY_CODE_PLAN, baby::setPlan},
    {g_BABY_CODE_PEI_DIAN, baby::spendPoints},
    {g_BABY_CODE_PEI_DIAN_PLAN, baby::setAutoPlan},
    {g_BABY_CODE_XI_DIAN, baby::washPoints},
    {g_BABY_CODE_RENAME, baby::rename},
    {g_BABY_CODE_SETFIGHT, baby::setFight},
    {g_BABY_CODE_YIWANG, baby::forget},
    {g_BABY_CODE_TRAIN, baby::train},
    {g_BABY_CODE_FEED, baby::feed},
    {g_BABY_CODE_ENERGY, baby::changeSpecialty},
    {g_BABY_CODE_MAKE, baby::make},
    {g_BABY_CODE_MJ_HECHENG, baby::mergeBooks},
    {g_BABY_CODE_SJ_YS_SKILL, baby::raiseTamingSkill},
    {g_BABY_CODE_JS_ZD_SKILL, baby::chooseCombatSkill},
    {g_BABY_CODE_SJ_ZD_SKILL, baby::raiseCombatSkill},
    {g_BABY_CODE_XX_QT_SKILL, baby::learnFromCard},
    {g_BABY_CODE_PLMJ_HECHENG, baby::mergeAllBooks},
    {g_BABY_CODE_UP_SUPER_SKILL, baby::raiseToSuperSkill},
};

Value courseTree(const BabySchool& school) {
    std::map<int, std::map<int, std::map<int, Value>>> tree;
    for (const auto& [id, course] : school.courses) {
        const auto [subject, level, lesson] = Course::ChangeClassid(id);
        tree[subject][level][lesson] = Value::table({{"2", course.grade}, {"3", course.endTime}, {"4", course.gain}});
    }
    return toSaved(tree);
}

Value recordOf(const Role& role, const Baby& baby) {
    const Attributes attributes = attributesOf(role, baby);
    Value byIndex = Value::table();
    for (size_t i = 0; i < attributes.values.size(); ++i) byIndex.set(std::to_string(i), attributes.values[i]);
    return Value::table({{g_BABY_KEY_NAME, baby.name},
                         {g_BABY_KEY_SEX, baby.sex},
                         {g_BABY_KEY_LEVEL, baby.level},
                         {g_BABY_KEY_ZHUANJING, baby.specialty},
                         {g_BABY_KEY_BSD, baby.satiety},
                         {g_BABY_KEY_CURREXP, baby.exp},
                         {g_BABY_KEY_DEGREE, attributes.degree()},
                         {g_BABY_KEY_MAKECOUNT, baby.makingsLeft},
                         {g_BABY_KEY_SETFIGHT, baby.fights ? 1 : 0},
                         {g_BABY_KEY_COURSE, courseTree(baby.school)},
                         {g_BABY_KEY_LEARNING, baby.school.learning},
                         {g_BABY_KEY_PLAN, toSaved(baby.school.plan)},
                         {g_BABY_KEY_ZHIZHI, BabyRules::toWire(baby.aptitudes())},
                         {g_BABY_KEY_AUTOPOINT, BabyRules::toWire(baby.autoPlan)},
                         {g_BABY_KEY_ATTR, byIndex},
                         {g_BABY_KEY_SKILL, Value::table({{g_BABY_YUSHOU_SKILL, toSaved(baby.tamingSkills)},
                                                          {g_BABY_ZHANDOU_SKILL, toSaved(baby.combatSkills)},
                                                          {g_BABY_QITA_SKILL, toSaved(baby.otherSkills)}})},
                         {g_BABY_KEY_POINT, BabyRules::toWire(baby.points)}});
}

void sendBaby(Player& player) {
    player.send(S2C_HOUSE_INFO,  // everyone has a house
                Value::table({{"lv", 1}, {"hl", player.role.state<Baby>().houseVitality}}));
    if (const Baby* baby = babyOf(player.role)) player.script("S240", recordOf(player.role, *baby));
}

void beginDay(Baby& baby) {
    baby.day = today();
    baby.makingsLeft = g_BABY_MAKEMAXCOUNT;
    baby.houseVitality = kDailyVitality;
}

void catchUp(Player& player) {
    if (!babyOf(player.role)) return;
    auto& baby = player.role.state<Baby>();
    baby::finishLessons(player, baby);
    if (baby.day == today()) return;
    beginDay(baby);
    baby.satiety = std::max(baby.satiety - kDailyHunger, 0);
}

Baby& bear(Role& role) {
    auto& baby = role.state<Baby>();
    baby.sex = Random::between(0, 1);
    baby.name = kNames[baby.sex];
    beginDay(baby);
    return baby;
}

void grantBaby(Player& player) {
    player.notice(valueToString("宝贝", bear(player.role).name, "来到了你的身边，由西岐城的采莲照看"));
}

// One who starts that high gets a baby that is one training short of the last stage.
void equipLateStarter(Role& role) {
    if (role.level < kParentLevel) return;
    Baby& baby = bear(role);
    baby.level = g_BABY_MAXLEVEL - 1;
    baby.exp = *expConf::getBabyMaxExp(baby.level) - 50;
    for (const int course : Course::all()) {
        if (Course::ChangeClassid(course).level < g_BABY_MAXLEARNLEVEL) baby::sitExam(baby, course);
    }
}

void onLevelRose(Player& player, int) {
    if (babyOf(player.role)) {
        baby::followAutoPlan(player.role, player.role.state<Baby>());
    } else if (player.role.level >= kParentLevel) {
        grantBaby(player);
    }
}

void showBaby(Player& player, int64_t parentOid) {
    for (const Player* parent : player.server.world.players()) {
        const Baby* baby = parent->role.oid() == parentOid ? babyOf(parent->role) : nullptr;
        if (baby) return player.script("S244", recordOf(parent->role, *baby));
    }
    player.notice("找不到这个宝贝");
}

void onRequest(Player& player, const Value& request) {
    const int code = request["code"].toInt();
    if (code == kShowBaby) return showBaby(player, request["1"].toInt64());
    if (!babyOf(player.role)) return player.notice("你还没有宝贝");
    const auto* action = std::ranges::find(kActions, code, &std::pair<int, baby::Action*>::first);
    if (action == std::end(kActions)) return player.notice("宝贝不会做这件事");
    catchUp(player);
    action->second(player, player.role.state<Baby>(), request);
}

void joinWearers(PetWearers& wearers) {
    wearers.levelOf.push_back([](const Role& role, int64_t petoid) {
        return petoid == kBabyPetOid && babyOf(role) ? std::optional(role.level) : std::nullopt;
    });
}

}  // namespace

// With the best result in every course an aptitude reaches its top.
BabyPoints Baby::aptitudes() const {
    BabyPoints all = BabyRules::kTopAptitudes;
    for (const int id : Course::all()) {
        const auto [subject, grade, lesson] = Course::ChangeClassid(id);
        const CourseRecord* course = school.GetClassInfoById(id);
        all[subject] += (course ? course->gain : 0) - BabyPDAddConf::getInfo(subject, grade, lesson)->maxvalue;
    }
    return all;
}

const Baby* babyOf(const Role& role) {
    const auto& baby = role.state<Baby>();
    return baby.name.empty() ? nullptr : &baby;
}

Attributes attributesOf(const Role& role, const Baby& baby) {
    const Attributes plain = attributesAt(baby.level / 2, 0);
    const BabyPoints aptitudes = baby.aptitudes();
    Attributes all = petBonuses(role, kBabyPetOid);
    BabyPoints base{};
    for (size_t i = 0; i < base.size(); ++i)
        base[i] = int(all.values[i] += kBaseAttribute + baby.level + baby.points[i]);
    for (size_t i = base.size(); i < all.values.size(); ++i) all.values[i] += plain.values[i];
    for (const auto& yield : BabyRules::yields()) all.add(yield.key, yield.of(base, aptitudes[yield.aptitude]));
    for (const auto& [skill, level] : baby.otherSkills) battle::addPassiveBonus({skill, level}, plain, all);
    all[Attr::HP] = all[Attr::MHP];
    all[Attr::JN] = all[Attr::MJN];
    return all;
}

void visitBaby(Player& player) {
    if (!babyOf(player.role)) grantBaby(player);
    if (auto& baby = player.role.state<Baby>(); !baby.hasWelcomeGift)
        baby.hasWelcomeGift = grant(player, {.items = {std::begin(kWelcomeGift), std::end(kWelcomeGift)}});
    player.script("s2cShowUiFn", Value::table({{"uikey", "BabyProperty"}}));
}

namespace {

// Teaches a skill that has a higher form.
int anySkillCard() {
    std::vector<int> cards;
    for (const ItemRow& row : ItemsConf::data()) {
        if (row.type == g_ITEM_TYPE_PET_SKILL_BOOK && PetSuperSkillConf::getDataById(row.misc)) cards.push_back(row.id);
    }
    return anyOf(cards);
}

}  // namespace

void sellBabyGoods(Player& player) {
    const auto books = BabyMiJiHeChengConf::getData();
    const BabyMiJiRow& any = anyOf(books);
    const int firstTier = any.id - (any.step - 1);
    trade(player, Goods::coin(g_COINS_MONEY, kBabyGoodsPrice),
          Goods::item(BabyRules::kFood, 5) + Goods::item(BabyRules::kTrainingItems[0], 5) +
              Goods::item(BabyRules::kTrainingItems[1], 5) + Goods::item(BabyRules::kTrainingItems[2]) +
              Goods::item(firstTier, 4) + Goods::item(anySkillCard()));
}

void registerBaby(Server& server) {
    mustBeOfUse(kWelcomeGift);
    server.onScript("L_C2S_M_47", onRequest);
    server.roleCreated.connect(equipLateStarter);
    server.levelRose.connect(onLevelRose);
    server.publish(sendBaby);
    server.ticked.connect([&server, lastSecond = int64_t{0}]() mutable {
        const auto second = wallSeconds();
        if (std::exchange(lastSecond, second) == second) return;
        for (Player* player : server.world.players()) {
            if (player->started) catchUp(*player);
        }
    });
    joinWearers(server.service<PetWearers>());
}

}  // namespace vuro::server
