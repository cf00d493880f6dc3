/*
 * Walks the design tables to prove that the ids and image numbers in their rows lead to something
 * that exists, then tries the item logic on small cases. The walk leans on the expect helpers,
 * which mostly let 0 pass as no reference. The later tests cover fight masks, item records,
 * equipment steps, crafting materials and the unpacking of server replies. Crafting reads the
 * shared BackpackData and MissionData, so that test refills both before each case.
 */
#include <gmock/gmock.h>

#include "base/Json.h"
#include "config/References.h"
#include "config/Table.h"
#include "config/combat/AbilityConf.h"
#include "config/combat/MonsterEntryConf.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/StatusConf.h"
#include "config/items/ItemRecord.h"
#include "config/items/ItemTipsTypeConf.h"
#include "config/items/ItemsConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "config/world/BodyIds.h"
#include "config/world/Object3DBodyConf.h"
#include "config/world/effects/EffectConf.h"
#include "core/Features.h"
#include "core/func/KeyedRows.h"
#include "model/items/BackpackData.h"
#include "model/items/Materials.h"
#include "model/tasks/MissionData.h"

namespace vuro {
namespace {

void expectEffect(int id) { EXPECT_TRUE(id == 0 || EffectConf::getEffectInfo(id)) << "effect " << id; }
// A body that has a role number is drawn with the model of that role, so the model is looked up
// under the translated number, but the icon still goes by the body itself.
void expectBody(int body) {
    const int model = roleNumber(body) ? roleBodyModel(roleNumber(body)) : body;
    EXPECT_TRUE(Table::find(Object3DBodyConf::data(), model)) << "body " << body;
    expectImage("roleIcon/", body);
}

TEST(DesignTables, EveryNameInARowLeadsSomewhere) {
    EXPECT_TRUE(Table::isSorted(ItemsConf::data())) << "an item id stands in two files";
    std::map<std::pair<int, std::string_view>, std::string_view> texts;
    for (const ItemRow& item : ItemsConf::data()) {
        // Many checks below print no id of their own; the trace adds the item's id to each failure
        // in this round.
        SCOPED_TRACE(item.id);
        EXPECT_FALSE(item.name.empty() || item.desc.empty() || item.typeDesc.empty());
        // Items of the same type and name must share one description. The map keeps the first one
        // it was given, since emplace does not overwrite, and each later item is compared with
        // that.
        if (item.inlay == 0)  // the old stones are called like the new ones
            EXPECT_EQ(texts.emplace(std::pair(item.type, item.name), item.desc).first->second, item.desc);
        expectImage("itemsIcon/", item.icon);
        expectSkill(item.misc);
        for (const ItemSource& source : item.source) expectImage("godui/activity/icon/", Value(source.icon).toInt());
        for (int stage : item.chapter) EXPECT_TRUE(MissionEntryConf::getDataByIndex(stage));
        EXPECT_TRUE(AbilityKeysConf::getTbDataByIndex(item.effects.entry(1)));
        // Entry 6 of a target is a monster id just when entry 5 is 10; with other values it is not
        // looked up.
        EXPECT_TRUE(item.target.entry(5) != 10 || MonsterEntryConf::getDataById(item.target.entry(6)));
    }
    // These ids are constants in the code and not columns of a table, so they are listed by hand.
    for (int id :
         {g_ITEM_WEI_ZHI, g_ITEM_YIN_QIAN_DAI, g_ITEM_JIN_QIAN_DAI, g_ITEM_XIAO_LA_BA, g_ITEM_YUE_KA,
          g_ITEM_BAN_NIAN_KA, g_BABY_REBUILDITEM, g_ITEM_YI_JI_DAN, g_ITEM_YI_SUI_DAN, g_ITEM_YI_WANG_SHOU_CE}) {
        expectItem(id);
    }
    for (const ItemTipsTypeRow& tip : ItemTipsTypeConf::data()) {
        expectItem(tip.itemId);
        // A tip of type 1 names a pet, and it has to be the same pet that the item itself leads
        // to.
        EXPECT_TRUE(tip.tipsType != 1 || PetsConf::getPetInfoByItemId(tip.itemId)->id == tip.targetId) << tip.itemId;
    }
    for (const EquipRow& step : EquipConf::data()) {
        expectImage("itemsIcon/", step.icon);
        for (int stone : step.maxStoneLv) expectItem(stone);
        for (const MaterialNeed& need : step.materials)
            EXPECT_TRUE(EquipMaterialsConf::getEquipMaterialsDataById(need.itemId));
    }
    // A material is both an item and a row of this table, and what it is made of must be rows here
    // too, so a recipe can be followed downwards without meeting an unknown id.
    for (const EquipMaterialRow& material : EquipMaterialsConf::data()) {
        expectItem(material.id);
        for (const MaterialNeed& need : material.materials)
            EXPECT_TRUE(EquipMaterialsConf::getEquipMaterialsDataById(need.itemId));
    }
    for (const SkillRow& skill : SkillsConf::data()) {
        expectImage("skillIcon/", skill.icon);
        expectItem(skill.itemId);
        expectEffect(skill.effect2);
        for (const auto& effects :
             {skill.effect1, skill.effect1_1, skill.effect3, skill.effect3_1, skill.effect4, skill.effect4_1})
            std::ranges::for_each(effects, expectEffect);
    }
    for (const StatusRow& status : StatusConf::data()) {
        // A status id is a skill id with one more digit, so status 10040 belongs to skill 1004.
        expectSkill(status.id / 10);
        expectSkill(status.skillid);
        expectImage("skillIcon/", status.tipsicon);
        // Unlike expectItem and expectSkill, expectImage makes no exception for 0, so rows without
        // a picture have to be skipped before the call.
        if (status.effectfont != 0) expectImage("fight/statusfont/", status.effectfont);
        for (int pop : status.showid) {
            if (pop != 0) expectImage("fight/art/", pop);
        }
        for (const auto& effects : {status.effectid, status.effectid_1}) std::ranges::for_each(effects, expectEffect);
        for (int effect :
             {status.addeffectid, status.showeffectid, status.showeffectid2, status.powereffectid, status.powerflyid})
            expectEffect(effect);
    }
    for (const char* outcome : {"fanzhen", "fyfail", "qsmiss", "reborn"})
        expectEffect(StatusEffectConf::getEffectInfo(outcome));
    for (const PetRow& pet : PetsConf::data()) {
        SCOPED_TRACE(pet.id);
        expectBody(pet.body);
        // The number is joined straight to the prefix: type 3 asks for godui/pet/petType3.png.
        expectImage("godui/pet/petType", pet.petType);
        for (int item : pet.itemId) expectItem(item);
        for (int item : {pet.unlockid, pet.washId, pet.extractId, pet.avdItemId}) expectItem(item);
        for (int skill : pet.ActiveSkills) expectSkill(skill);
        for (int skill : pet.PassiveSkills) expectSkill(skill);
        // A pet of quality 4 needs at least four passive skills.
        EXPECT_GE(int(pet.PassiveSkills.size()), pet.quality);
    }
    for (const MonsterRow& monster : MonsterEntryConf::data()) {
        expectBody(monster.shape);
        for (int skill : {monster.skill, monster.angrySkill, monster.wuSkill}) expectSkill(skill);
    }
}

TEST(ItemsConf, FightMasksChooseFightTypes) {
    // A mask of 1 admits even fight type 2, with which it shares no bit, and an empty type. Other
    // masks need a common bit: 4 admits 12, which is 8 + 4, but not 2. Without a mask the item is
    // refused.
    const ItemRow always{.fight = {1}}, masked{.fight = {4}}, never;
    EXPECT_TRUE(always.usableInFight(2) && always.usableInFight({}));
    EXPECT_TRUE(masked.usableInFight(4) && masked.usableInFight(12));
    EXPECT_FALSE(masked.usableInFight(2) || masked.usableInFight({}) || never.usableInFight(1));
}

TEST(ItemRecord, ReadsWireKeysExactlyAndSurvivesACallByName) {
    // The first id is 2^53 + 1, the smallest whole number a double cannot hold, so it survives
    // only if it is never turned into one.
    const auto record =
        ItemRecord::from(*parseJson(R"({"1":"9007199254740993","2":103,"3":5,"8":1,"10":1700000000,"ela":0})"));
    ASSERT_TRUE(record);
    // Reading the record back from its own output checks that from() also understands what
    // toValue() writes.
    const auto again = ItemRecord::from(record->toValue());
    EXPECT_EQ(again->oid, 9007199254740993);
    EXPECT_EQ(std::tuple(again->id, again->count, again->bind, again->ft), std::tuple(103, 5, 1, 1700000000));
    // A zero that was sent stays apart from a field that was not sent, which remains nullopt.
    EXPECT_EQ(again->ela, 0);
    EXPECT_EQ(again->elb, std::nullopt);
    EXPECT_FALSE(ItemRecord::from("103"));
}

TEST(EquipConf, SumsTheStepsOfALine) {
    EXPECT_EQ(EquipConf::getEquipPropertys(1002, 2), (std::map<int, int>{{4, 5000}, {7, 300}, {8, 1050}}));
    EXPECT_TRUE(EquipConf::getEquipPropertys(1001, 0).empty());
    // Step 2 is the last of 1001, so the line goes on with step 1 of 1002; after step 1 of 1003 it
    // ends.
    EXPECT_EQ(EquipConf::nextStep(1001, 2), EquipConf::getEquipDataById(1002, 1));
    EXPECT_EQ(EquipConf::nextStep(1003, 1), nullptr);
}

TEST(Materials, CountWhatCanBeMadeOrWonInOpenMissions) {
    const auto fillBag = [](const std::map<int, int>& counts) {
        // The backpack is shared, so without the reset the items of the previous case would count
        // as well.
        BackpackData::Reset();
        for (const auto& [id, count] : counts)
            BackpackData::updateItemInfoData(
                {.oid = id, .id = id, .count = count, .pos = g_ITEM_POSITION_POCKET, .grid = 1});
    };

    // 1026 takes two 1013 (each two 1000 and a 1012) and a 1025 (three 1012); 1000 and 1012 drop in 100006.
    const struct {
        int item;
        std::map<int, int> bag;
        // Either field can open a stage: cleared is recorded with two stars, newest becomes the
        // highest normal stage. With 100006 in either one, 1012 can be won; with 100004 and 100005
        // it cannot.
        int cleared, newest;
        // Holds whether the bag suffices, the number of direct materials, and whether the rest can
        // be won. Three 1012 make one 1025, so taking one of them away turns 1038 from enough to
        // short.
        Func::MaterialCheck expected;
    } cases[] = {
        {1038, {{1025, 1}, {1012, 3}}, 0, 0, {true, 1, false}},
        {1038, {{1025, 1}, {1012, 2}}, 100006, 0, {false, 1, true}},
        {1038, {{1025, 1}, {1012, 2}}, 0, 100006, {false, 1, true}},
        {1038, {{1025, 1}, {1012, 2}}, 100004, 100005, {false, 1, false}},
        {1026, {{1013, 1}, {1012, 3}}, 100006, 0, {false, 2, false}},
        {103, {}, 100006, 0, {false, 0, false}},
    };
    for (const auto& each : cases) {
        fillBag(each.bag);
        MissionData::state() = {.data = {{each.cleared, {.stars = 2}}}, .maxNormalIndex = each.newest};
        // The pointer difference prints the index of the failing case.
        EXPECT_EQ(Func::checkMaterialCombinAble2(each.item, 1), each.expected) << &each - cases;
    }

    fillBag({{1000, 2}, {1012, 1}});
    // The needs are compared with the bag filled just above: held matches it exactly, lacking asks
    // for one 1012 more.
    const MaterialNeed held[] = {{1000, 2}, {1012, 1}}, lacking[] = {{1000, 2}, {1012, 2}};
    EXPECT_EQ(Func::checkMaterialCombinAble(held), (Func::MaterialCheck{true, 2}));
    EXPECT_FALSE(Func::checkMaterialCombinAble(lacking).enough);
    EXPECT_EQ(Func::checkMaterialCombinAble({}), Func::MaterialCheck{});
}

TEST(Replies, ItemKeysAndKeyedRowsBecomeRecords) {
    // Numbers are read in pairs of id and count, and a last id without a partner gets an empty
    // count.
    EXPECT_EQ(Func::parseItemKey("1001,2,1002"), (std::vector<Func::ItemAndCount>{{1001, 2}, {1002, {}}}));
    EXPECT_TRUE(Func::parseItemKey("0").empty());

    // The key map gives each name its column, and the column may arrive as text. The 9 has no name
    // and is dropped; the short row simply lacks a level.
    const auto records =
        Func::parseValueByKey(*parseJson(R"({"name":0,"level":"1"})"), *parseJson(R"([["a",3,9],["b"]])"));
    ASSERT_EQ(records.size(), 2u);
    EXPECT_TRUE(records[0] == Value::table({{"name", "a"}, {"level", 3}}));
    EXPECT_TRUE(records[1] == Value::table({{"name", "b"}}));

    const Value keyMap = *parseJson(R"({"level":1,"id":0})");
    // Of two rows with the same id the later one wins, so 101 ends with level 6, and the empty row
    // has no id to be filed under.
    const auto byId = Func::recordsByField(keyMap, *parseJson("[[101,5],[102,7],[101,6],[]]"), "id");
    ASSERT_EQ(byId.size(), 2u);
    EXPECT_EQ(byId.at(101)["level"].toInt(), 6);
    const Value numberedRows = *parseJson(R"({"7":[101,5],"3":[102,7]})");
    // Here the key is the row's own number in the reply, 3, and not the id 102 inside it.
    EXPECT_EQ(Func::recordsByRowNumber(keyMap, numberedRows).at(3)["id"].toInt(), 102);
    EXPECT_EQ(Func::parseValueByKey(keyMap, numberedRows).size(), 2u);
    EXPECT_TRUE(Func::parseValueByKey({}, numberedRows).empty());
    EXPECT_TRUE(Func::namesColumns(keyMap, {"id", "level"}));
    EXPECT_FALSE(Func::namesColumns(keyMap, {"id", "name"}));
}

}  // namespace
}  // namespace vuro
