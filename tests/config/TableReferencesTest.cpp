/*
 * Walks the configuration tables row by row and checks that what a row points to can be found: a
 * picture file, an item, a body, a monster, a skill, a source activity or an NPC. The small
 * helpers at the top turn one reference into one expectation and print the path or id that failed.
 * They use EXPECT, so a broken reference does not stop the walk and a single run reports the
 * others too. The tests only read the tables and share no state, so they can run in any order.
 */
#include <gmock/gmock.h>

#include <set>

#include "base/Value.h"
#include "config/activities/ActivityConf.h"
#include "config/activities/MuBiaoFuLiConf.h"
#include "config/activities/TeamCopyConf.h"
#include "config/activities/TianGangMiZangConf.h"
#include "config/combat/MonsterEntryConf.h"
#include "config/combat/SkillsConf.h"
#include "config/contests/ChanllengeRankRewardConf.h"
#include "config/contests/DLDRewardConf.h"
#include "config/contests/FightActivityRewardConf.h"
#include "config/contests/KMZLRwardConf.h"
#include "config/contests/KuaFuRewardConf.h"
#include "config/contests/KuafuJBSRewardConf.h"
#include "config/guide/FunOpenTipsConf.h"
#include "config/guide/LibaoGuideConf.h"
#include "config/guild/FactionBossConf.h"
#include "config/guild/FactionChallengeConf.h"
#include "config/guild/FactionFunctionConf.h"
#include "config/guild/FactionSkillEntryConf.h"
#include "config/guild/LifeSkillConf.h"
#include "config/help/ImprovementTips.h"
#include "config/help/TowerChallengeLoseConfig.h"
#include "config/items/ItemsConf.h"
#include "config/quiz/AnswerConf.h"
#include "config/rewards/FestivalGiftConf.h"
#include "config/rewards/LevelGiftsConf.h"
#include "config/rewards/RewardConf.h"
#include "config/rewards/SevenDaysGiftsConf.h"
#include "config/rewards/SignRewardsConf.h"
#include "config/shop/BangYuanWayConf.h"
#include "config/shop/LotteryConf.h"
#include "config/shop/RechargeConf.h"
#include "config/shop/UnknowRewardBoxConfig.h"
#include "config/social/FuQiItemListConf.h"
#include "config/social/KjLiwuConf.h"
#include "config/tasks/FbEnterConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "config/world/Object3DBodyConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "engine/io/Files.h"
#include "support/TableLinks.h"

namespace vuro {
namespace {

using namespace testing;

// The pieces are joined into one path before the file lookup, so callers can pass folder, key and
// extension separately. The joined path is printed on failure, because the row it came from is not
// known here.
void expectImage(const auto&... pieces) {
    const std::string path = valueToString(pieces...);
    EXPECT_TRUE(Files::exists(path)) << "no picture " << path;
}
// Takes a bare id so that it can be called for one column or handed to for_each over a list of
// ids. Id 0 gets no exemption here, so columns where 0 means "nothing" need their own check first.
void expectItem(int id) { EXPECT_TRUE(ItemsConf::getItemsDataByItemId(id)) << "no item " << id; }
// Works on any range whose elements have an id member, which is why whole tables can be passed as
// well as reward lists. Amounts are not looked at, and an empty range passes.
void expectItems(const auto& amounts) {
    for (const auto& amount : amounts) expectItem(amount.id);
}
void expectBody(int id) { EXPECT_TRUE(Table::find(Object3DBodyConf::data(), id)) << "no body " << id; }

TEST(TableReferences, Chapters) {
    for (const MissionRow& row : MissionEntryConf::data()) {
        // The helpers report only the missing id, so the trace adds the mission index to failures
        // inside this loop body.
        SCOPED_TRACE(row.index);
        // A 0 in the group is an empty slot and is skipped; any other number must be a known
        // monster.
        for (int monster : row.monsterGroup) EXPECT_TRUE(!monster || MonsterEntryConf::getDataById(monster)) << monster;
        expectItems(row.firstReward);
        expectItems(row.rewards);
        // A row whose mtype still has the default value needs no stage picture. The skip has to
        // come after the reward checks, or the rewards of such rows would go unchecked.
        if (row.mtype == MissionRow().mtype) continue;
        // The state goes between shape and extension: a shape printed as 4 with state -3 asks for
        // stage-4-3.png.
        for (const char* state : {"", "-3"}) expectImage("newui/mission/key_stages/stage-", row.shape, state, ".png");
    }
    for (const auto& card : FbEnterConf::data) expectItems(card.rewards);
}

TEST(TableReferences, AStageDropsWhatNamesItAsItsSource) {
    for (const ItemRow& item : ItemsConf::data()) {
        for (int source : item.chapter) {
            // The chapter list mixes two kinds of id. Numbers below kFirstStageId are activities
            // and must exist; the rest are looked up as mission indexes, and one that finds no
            // mission is passed over without a failure.
            if (source < ItemsConf::kFirstStageId) {
                EXPECT_TRUE(ActivityConf::getDataById(source)) << item.id;
            } else if (const MissionRow* stage = MissionEntryConf::getDataByIndex(source)) {
                // Exactly one match is required, so a stage that lacks the item fails and so does
                // one that lists it twice. Only rewards is searched, not firstReward, and a stage
                // reward whose item does not name the stage is not noticed.
                EXPECT_EQ(std::ranges::count(stage->rewards, item.id, &ItemAmount::id), 1)
                    << item.id << " in " << source;
            }
        }
    }
}

TEST(TableReferences, ActivitiesAndTips) {
    for (const ActivityRow& row : ActivityConf::data()) {
        std::ranges::for_each(row.reward, expectItem);
        // Rows of this type are exempt from the three pictures below, but their rewards have
        // already been checked above.
        if (row.type == ActivityRow::kLivenessChests) continue;
        expectImage("godui/activity/icon/", row.icon, ".png");
        expectImage("godui/activity/rewardTypeIcon/", row.rewardTypeIcon, ".png");
        expectImage("newui/mission/key_stages/stage-", row.shape, ".png");
    }
    for (const auto& row : MuBiaoFuLiConf::data()) {
        expectItems(row.awardList);
        for (const RowText& icon : row.icons) expectImage(icon.view());
    }
    for (const auto& row : AnswerConf::data()) {
        for (const auto& stage : row.stages()) {
            // The comma makes both expectations one loop statement. The body id serves twice, as
            // key into the body table and as the name of the role icon.
            for (const auto& option : stage)
                expectBody(option.look.body), expectImage("roleIcon/", option.look.body, ".png");
        }
    }
    for (const auto& row : TeamCopyConf::data) expectBody(row.body);
    for (const auto& row : TianGangMiZangConf::getData())
        expectItem(row.costItem), std::ranges::for_each(row.rewardItem, expectItem);
    // The icon tables differ in what they store: the next two hold a complete path, the two after
    // them a path without its extension.
    for (const auto& row : FunOpenTipsConf::data()) expectImage(row.icon);
    for (const auto& row : LibaoGuideConf::data) expectImage(row.icon);
    for (const auto& row : ImprovementTipsBtnConfig::data) expectImage(row.iconName, ".png");
    for (const auto& row : TowerChallengeLoseConfig::data()) expectImage(row.iconName, ".png");
}

TEST(TableReferences, Rewards) {
    for (const auto& row : SignRewardsConf::getMonthData(1)) expectItem(row.itemid);
    for (const auto& row : SevenDaysGiftsConf::getData()) expectItems(row.items);
    for (const auto& row : LevelGiftsConf::getDataTb()) expectItems(row.items);
    for (const auto& row : FestivalGiftConf::data) expectImage("godui/activity/icon/", row.iconKey, ".png");
    for (const auto& row : RewardConf::getData()) {
        // A row may go without a picture; unguarded, an empty name would ask for a file called
        // just ".png".
        if (!row.img.empty()) expectImage("godui/award/weekly/", row.img, ".png");
    }
    for (const auto& row : ChanllengeRankRewardConf::data) expectItems(row.items);
    for (const auto& row : FightActivityRewardConf::kRows) expectItems(row.items);
    for (const auto& row : KMZLRwardConf::data) expectItems(row.items);
    for (const auto& row : KuaFuRewardConf::getDataTb()) expectItems(row.items);
    // Ids are tried from 0 upwards until getInfo returns null, so they must be consecutive: the
    // walk ends at the first gap.
    for (int id = 0; const auto* pack = KuafuJBSRewardConf::getInfo(id); ++id) expectItem(pack->itemid);
    for (const auto& row : DLDRewardConf::getData()) expectItem(row.itemid);
    for (const auto& row : KjLiwuConf::getData()) expectItem(row.itemid);
    for (const auto& row : UnknowRewardBoxConfig::data) expectItem(row.id), expectImage(row.iconName, ".png");
    for (const auto& row : BangYuanWayConf::getData()) expectImage(row.icon);
    // These tables are passed whole, since each of their rows carries the item id itself.
    expectItems(RechargeConf::data);
    expectItems(LotteryConf::data);
    expectItems(FuQiItemListConf::getData());
}

TEST(TableReferences, Guild) {
    for (const auto& boss : FactionBossConf::data) {
        expectBody(boss.body);
        expectItems(boss.rewards);
        for (int skill : boss.skill) EXPECT_TRUE(SkillsConf::find(skill)) << "no skill " << skill;
    }
    for (const auto& stage : FactionChallengeConf::data) expectBody(stage.bodyid);
    for (const auto& card : FactionFunctionConf::data) {
        for (std::string_view image : {card.iconImg, card.nameImg}) expectImage("godui/faction/", image, ".png");
    }
    for (const char* coin : {"goldmin", "coinmin"}) expectImage("newui/base/", coin, ".png");

    // The names are gathered first because the advice rows below refer to a skill by its name, not
    // its id. Renaming a skill therefore means changing the advice as well.
    std::set<std::string_view> cultivations;
    for (const auto& skill : FactionSkillEntryConf::getData()) {
        expectImage("newui/class/", skill.id, ".png");
        cultivations.insert(skill.name);
    }
    for (const auto& advice : improvementTipsFactionTypeLimitConf::data) {
        for (std::string_view name : advice.typeName) EXPECT_TRUE(cultivations.contains(name)) << name;
    }

    // Life skills ask for a material by kind and grade instead of by item id, so the materials are
    // indexed by the same pair, subType and level.
    std::set<std::pair<int, int>> materials;
    for (const ItemRow& item : ItemsConf::data()) {
        if (item.type == g_ITEM_TYPE_CAILIAO_ITEM) materials.emplace(item.subType, item.level);
    }
    for (const auto& row : LifeSkillConf::data()) {
        expectImage("skillIcon/", row.icon, ".png");
        // Grade 0 passes without a lookup; any other grade needs at least one material item of
        // that kind and level.
        for (const auto& [kind, grade] : row.items)
            EXPECT_TRUE(grade == 0 || materials.contains({kind, grade})) << "no material " << kind << "/" << grade;
    }
}

TEST(TableReferences, LinksAreOfAKnownKindAndTheirNpcsStandOnAMap) {
    for (const auto& [table, row, key] : tableLinks()) {
        SCOPED_TRACE(valueToString(table, " ", row, ": ", key));
        // MatchesRegex has to match the whole key, so a known prefix with nothing after the
        // underscore fails too.
        EXPECT_THAT(std::string(key), MatchesRegex("(ui|npc|map|fun|item|activity|tips)_.+"));
        if (!key.starts_with("npc_")) continue;
        // The id is the text between "npc_" and the next underscore: in npc_1203_5 that underscore
        // is at 8, so four characters from position 4 give 1203. In npc_77 there is none; the
        // length then becomes huge and substr stops at the end, giving 77.
        const NpcRow* npc = NpcInfoConf::getDataById(Value(key.substr(4, key.find('_', 4) - 4)).toInt());
        // An NPC with mapId 0 stands on no map, so a link to it would lead nowhere.
        EXPECT_TRUE(npc && npc->mapId != 0) << "no " << key;
    }
}

}  // namespace
}  // namespace vuro
