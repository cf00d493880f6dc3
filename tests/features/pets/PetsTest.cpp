#include <gmock/gmock.h>

#include "base/Json.h"
#include "engine/widget/ListView.h"
#include "features/entry/InWorld.h"
#include "features/home/Home.h"
#include "features/login/LoginFlow.h"
#include "features/pets/PetHandIn.h"
#include "features/pets/PetInfoUI.h"
#include "features/pets/SummonBeastUI.h"
#include "features/settings/SetUpInfo.h"
#include "model/items/BackpackData.h"
#include "model/items/ItemRequests.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"
#include "model/pets/StarGeneralData.h"
#include "model/skills/ObjSkillData.h"
#include "network/Protocol.h"
#include "server/Goods.h"
#include "server/features/Pets.h"
#include "server/features/items/Items.h"
#include "support/CallLog.h"
#include "support/Peer.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/UIManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

Value json(std::string_view text) { return *parseJson(text); }
PetInfoData& pets() { return PetInfoData::getInstance(); }

void tapRow(Game& game, size_t index) {
    const Node& row = *SummonBeastUI::getInstance().get<ListView>("pets").entries().at(index);
    game.touch(row.worldBox().center());
}

int64_t grant(InWorld& game, int petId) {
    const int64_t oid = server::grantPet(game.server.player(), petId)->oid;
    game.wait(0.2);
    return oid;
}

TEST(Pets, OneArrivesFightsGrowsAndRests) {
    InWorld game({.draw = true});
    game.tap("PanelPet");
    EXPECT_TRUE(game.seesText("你还没有召唤兽"));
    game.shot("pets-none");
    grant(game, 101);
    const int64_t fox = grant(game, 202);
    EXPECT_THAT(game.takeNotices(), Contains(HasSubstr("你获得了召唤兽")));

    tapRow(game, 1);
    game.tap("fightBtn");
    game.wait(0.2);
    EXPECT_EQ(server::fightingPetOf(game.server.player().role)->oid, fox);
    EXPECT_EQ(Home::screen()->find<Widget>("txtPetName")->text(), "灵狐");

    game.server.player().role.level = 3;
    server::grantPetExp(game.server.player(), fox, 1'000'000);
    game.wait(0.5);
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("灵狐从1升到3级了")));
    EXPECT_EQ(game.textOf("txtPetLevel"), "3");
    EXPECT_EQ(game.textOf("barExp"), "经验已满");

    game.tap("fightBtn");
    game.wait(0.2);
    EXPECT_EQ(pets().g_PET_FIGHT_OID(), 0);
    EXPECT_FALSE(game.sees("imgPetHead"));
}

TEST(Pets, OneWalksWithItsOwnerForAllToSee) {
    InWorld game({.draw = true});
    Peer onlooker(game.server, "路人甲");
    onlooker.enter();
    const int64_t fox = grant(game, 202);
    const auto walker = [&] { return ObjectMng::getObject(fox); };
    const auto told = [&] { return onlooker.receivedScripts("GS20").back()["oid"].toInt64(); };
    game.tap("PanelPet");
    game.tap("viewBtn");
    game.wait(0.5);
    EXPECT_EQ(game.textOf("viewBtn"), "收回");
    game.shot("pets-walks-button");
    SummonBeastUI::getInstance().Close();
    game.wait(1);
    game.shot("pets-walks");
    ASSERT_TRUE(walker());
    EXPECT_EQ(walker()->leader(), ObjectMng::getSelfObject());
    EXPECT_EQ(told(), fox);

    const int64_t hers = server::grantPet(game.server.player("路人甲"), 200)->oid;
    onlooker.script("c2s_pet_view", Value::table({{"oid", hers}}));
    for (const bool shown : {true, false, true}) {
        SetUpInfo choice;
        choice.othersPets = shown;
        applySetUpInfo(choice);
        game.wait(0.5);
        EXPECT_EQ(ObjectMng::getObject(hers) != nullptr, shown);
    }

    game.travel({1002, {66, 90}});
    game.wait(1);
    ASSERT_TRUE(walker());
    EXPECT_LE(std::abs(walker()->GetPosX() - 66), 8);
    setLoginWin();
    EXPECT_FALSE(walker());
    game.enterWorld();
    game.wait(1);
    EXPECT_TRUE(walker());

    server::takePet(game.server.player(), fox);
    game.wait(0.2);
    EXPECT_FALSE(walker());
}

TEST(Pets, AConfirmActsOnThePetThatItAskedAbout) {
    InWorld game({.draw = true});
    const int64_t first = grant(game, 200), second = grant(game, 200), other = grant(game, 101);
    SummonBeastUI& window = SummonBeastUI::getInstance();
    window.showTab(1, 0, second);
    game.tap("giveUpBtn");
    window.setSelectStarGeneralByPetId(101);
    game.tap("btn_sure");
    game.wait(0.2);
    EXPECT_THAT(pets().getInfoMyList(), testing::IsSupersetOf({first, other}));
    EXPECT_FALSE(pets().isInMyPetPackage(second));
    EXPECT_EQ(pets().getOidByPetId(200), first);

    window.showSummonBeastSubmit(7, 200, 1);
    EXPECT_TRUE(game.seesText("你没有任务需要的变色野猪"));
    window.showSummonBeastSubmit(7, 200, 0);
    EXPECT_EQ(window.get<ListView>("pets").entries().size(), 1u);
    game.tap("submitBtn");
    game.shot("pets-hand-in");
    game.tap("btn_sure");
    game.wait(0.2);
    EXPECT_THAT(game.server.receivedScripts("c2s_task_paid_item"),
                ElementsAre(Value::table({{"id", 7}, {"oid", first}})));
    EXPECT_FALSE(window.IsShow() || pendingPetHandIn);
}

TEST(Pets, AWashBeginsAnewWithOtherAptitudes) {
    OnlineGame game({.draw = true});
    game.server.options.startLevel = 30;
    game.enterWorld();
    server::Player& player = game.server.player();
    const int64_t oid = server::fightingPetOf(player.role)->oid;
    constexpr int kPlain = 103, kFine = 104;
    const auto wash = [&](bool choosesFine = false) {
        game.tap("washBtn");
        game.wait(0.5);
        if (choosesFine) game.tap("CheckBox1");
        game.shot(choosesFine ? "pets-wash-choice" : "pets-wash-question");
        game.tap("btn_sure");
        game.wait(0.5);
    };
    game.tap("PanelPet");
    game.shot("pets-wash");
    server::grant(player, server::Goods::item(kPlain, 2) + server::Goods::item(kFine, 2));
    game.wait(0.2);
    for (const auto& [choosesFine, plainLeft, fineLeft] :
         {std::tuple(false, 1, 2), {true, 1, 1}, {false, 0, 1}, {false, 0, 0}}) {
        const auto before = server::findPet(player.role, oid)->aptitudes;
        wash(choosesFine);
        EXPECT_EQ(server::findPet(player.role, oid)->level, 1);
        EXPECT_NE(server::findPet(player.role, oid)->aptitudes, before);
        EXPECT_EQ(server::countOf(player.role, kPlain), plainLeft);
        EXPECT_EQ(server::countOf(player.role, kFine), fineLeft);
        server::grantPetExp(player, oid, 1'000'000);
    }
    server::grant(player, server::Goods::item(kPlain));
    game.wait(0.2);
    ItemRequests::itemPut(g_ITEM_POSITION_POCKET, g_ITEM_POSITION_STORE, BackpackData::getItemOidById(kPlain));
    game.wait(0.2);
    wash();
    EXPECT_TRUE(UIManager::isShow("SHBuyUI")) << "the warehouse's pill is out of reach";
}

TEST(Pets, WhoIsTooLowForAWashOrForGearReadsSoAtOnce) {
    OnlineGame game({.draw = true});
    game.server.options.startLevel = 15;
    game.enterWorld();
    game.tap("PanelPet");
    game.tap("washBtn");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("16级才能洗髓"); }));
    game.tap("equipBtn");
    game.tap("petZbPanel_1");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("30级才能锻造召唤兽装备"); }));
    EXPECT_FALSE(game.sees("btn_sure"));
}

TEST(Pets, AVeteransCompanionsComeBackAndTheNextRoleSeesNone) {
    OnlineGame game({.draw = true});
    game.server.options.startLevel = 45;
    game.enterWorld();
    game.wait(1);
    const int64_t fighter = pets().g_PET_FIGHT_OID(), general = StarGeneralData::getInstance().getOidByIndex(20000);
    EXPECT_EQ(Home::screen()->find<Widget>("txtPetName")->text(), "鲁智深");
    EXPECT_EQ(pets().getInfoByOid(general)->level, 45);
    EXPECT_TRUE(StarGeneralData::getInstance().checkInFightList(20003));
    game.shot("pets-home");
    game.tap("PanelPet");
    game.wait(1);
    game.shot("pets-list");
    const Node& skill = *SummonBeastUI::getInstance().get<ListView>("skills").entries().at(0);
    game.touch(skill.worldBox().center());
    EXPECT_TRUE(game.seesText("无双技能"));
    game.shot("pets-skill-tip");

    pets().modifyFightPos(1, fighter);
    pets().modifyFightPos(9, general);
    pets().sendFightListData();
    game.wait(0.2);
    const PetLineUp saved = *pets().getFightList();
    EXPECT_EQ(saved[1], game.server.player().role.oid());

    setLoginWin();
    game.server.options.startLevel = 1;
    game.enterWorld("叶小满");
    EXPECT_THAT(pets().beasts(), IsEmpty());
    EXPECT_FALSE(pets().getFightList() || ObjInfoData::getInstance().getInfoByOid(fighter) ||
                 ObjSkillData::getInstance().getSkillInfoByOid(fighter) || game.sees("imgPetHead") ||
                 StarGeneralData::getInstance().checkInFightList(20003));

    setLoginWin();
    game.enterWorld();
    pets().getNormalList();
    game.wait(0.2);
    EXPECT_EQ(*pets().getFightList(), saved);
    EXPECT_EQ(pets().g_PET_FIGHT_OID(), fighter);
}

TEST(Pets, BrokenRecordsChangeNothing) {
    InWorld game;
    const int64_t oid = grant(game, 101);
    const auto owned = pets().getInfoMyList();
    game.tap("PanelPet");
    for (MessageCode code :
         {S2C_PET_ALL, S2C_PET_INFO, S2C_PET_UNLOCK, S2C_PET_DELETE, S2C_PET_LINEUP, S2C_PET_POTENTIAL, S2C_HELPER_ALL,
          S2C_HELPER_INFO, S2C_HELPER_LINEUP, S2C_SKILL_LIST, S2C_SKILL_UPDATE}) {
        for (const char* payload : {"{}", "[{}, 3]", R"({"id": 9999, "type": 0, "helpers": [{}], "value": [[1]]})"})
            game.say(code, json(payload));
    }
    EXPECT_EQ(pets().getInfoMyList(), owned);

    game.say(S2C_PET_INFO, Value::table({{"oid", oid}, {"id", 101}}));
    EXPECT_EQ(game.textOf("txtName"), "鲁智深");
    game.say(S2C_PET_FIGHT, json(R"({"oid": 5})"));
    EXPECT_FALSE(game.sees("imgPetHead"));
    PetInfoUI::getInstance().setData(json(R"({"id": 9999, "wl": 7, "skill": [{}, {"id": 3}]})"));
    EXPECT_TRUE(PetInfoUI::getInstance().IsShow());
}

TEST(Pets, LosingTheFighterClearsHomeAndLineUps) {
    InWorld game;
    const int64_t oid = grant(game, 101);
    PetInfoData::requestFight(oid);
    pets().modifyFightPos(4, oid, g_PETCHANGE_CAMP);
    ASSERT_TRUE(game.waitFor("imgPetHead"));
    server::takePet(game.server.player(), oid);
    game.wait(0.2);
    EXPECT_FALSE(game.sees("imgPetHead") || pets().isInFightList(g_PETCHANGE_CAMP, oid));
    EXPECT_EQ(pets().g_PET_FIGHT_OID(), 0);
}

TEST(StarGenerals, ThePetButtonPointsOutOneWhoCouldFight) {
    InWorld game;
    const auto dotted = [&](int64_t endtime, const char* lineup) {
        game.say(S2C_HELPER_INFO, Value::table({{"index", 20001}, {"endtime", endtime}}));
        game.say(S2C_HELPER_LINEUP,
                 json(valueToString(R"({"cur_lineup": 2, "lineups": {"2": {"lineup": )", lineup, "}}}")));
        return Home::getChild("btnPet")->child(Func::kRedCircleTag) != nullptr;
    };
    EXPECT_TRUE(dotted(-1, "[0, 0, 0, 0]"));
    EXPECT_FALSE(dotted(-1, "[0, 20001]"));
    EXPECT_TRUE(dotted(int64_t{1} << 40, "[]"));
    EXPECT_FALSE(dotted(1000, "[]"));
    EXPECT_FALSE(dotted(-1, "[20000, 20002, 20003, 20004]"));
}

TEST(StarGenerals, OneWhoComesToServeIntroducesHimselfOnce) {
    InWorld game({.draw = true});
    server::trade(game.server.player(), {}, server::Goods::item(500));
    ASSERT_TRUE(game.waitFor("opBtn"));
    game.tap("opBtn");
    ASSERT_TRUE(game.waitUntil([] { return UIManager::isShow("StarGeneralInfoUI"); }));
    EXPECT_EQ(game.textOf("nameTxt"), "杨戬");
    EXPECT_THAT(game.takeNotices(), Contains(HasSubstr("杨戬前来助战，随你出战")));
    game.wait(0.5);
    game.shot("pets-general");
    EXPECT_FALSE(game.seesText("杨戬前来助战")) << "it would cover his card";

    game.tap("fightBtn");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("杨戬前来助战"); }));
    game.say(S2C_HELPER_INFO, Value::table({{"index", 20000}, {"endtime", -1}}));
    EXPECT_FALSE(UIManager::isShow("StarGeneralInfoUI"));
}

TEST(GrowthMessages, ChooseTheirWindowAndTheirWords) {
    InWorld game;
    CallLog::listen("ShiPinUI", "updateUI");
    game.sayScript("S204", Value::table({{"3", g_ITEM_TYPE_SHIPIN}}));
    game.sayScript("S204", {});
    EXPECT_THAT(CallLog::take(), ElementsAre("ShiPinUI.updateUI()"));
    for (const char* data :
         {R"({"type": 1, "unlock_type": 1})", R"({"type": "1", "unlock_type": 2})", R"({"type": 999})"})
        game.sayScript("L_S2C_M_8_2", json(data));
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("永久使用权"), HasSubstr("你延长了")));
}

}  // namespace
}  // namespace vuro
