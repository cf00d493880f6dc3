#include "base/Clock.h"
#include "config/items/ItemUses.h"
#include "core/constants/Items.h"
#include "features/baby/BabyGame.h"
#include "features/login/LoginFlow.h"
#include "model/baby/BabyRequests.h"
#include "support/Peer.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using namespace testing;
using server::Baby;

void grown(Baby& baby) { baby.level = 60, baby.satiety = 100; }
void unschooled(Baby& baby) { baby.school = {}; }

const BabyRecord& record() { return BabyData::GetData(); }

TEST(Baby, IsFedWithThreeOfTenInTheBagAndSevenAreBought) {
    BabyGame game;
    game.give(server::Goods::item(BabyRules::kFood, 3) + server::Goods::coin(g_COINS_COIN, 500));
    game.click("btnWS");
    game.shot("baby/feed");
    game.click("btnUse10");
    EXPECT_TRUE(game.isTold("桂花糕数量不足"));
    game.give(kPotion, 7);
    EXPECT_THAT(game.sent(g_BABY_CODE_FEED), IsEmpty());
    game.click("btnBuy");
    game.settle();
    EXPECT_EQ(game.server.receivedScripts("c2s_sc_buy").at(0)["count"].toInt(), 7);
    EXPECT_EQ(game.textOf("txtValue"), "90/100");

    game.give(BabyRules::kFood, 3);
    EXPECT_THAT(game.sent(g_BABY_CODE_FEED), SizeIs(1));
    game.click("btnUse10");
    EXPECT_EQ(BackpackData::getCountByItemId(BabyRules::kFood), 1) << "it eats only what it has room for";
    game.click("btnUse1");
    EXPECT_TRUE(game.isTold("宝贝已吃饱喝足，不需要喂食"));
}

TEST(Baby, GrowsUpAndMakesOneThingADay) {
    BabyGame game;
    game.click("btnMake");
    EXPECT_TRUE(game.isTold("到达少儿期（培养60级）开放"));
    game.give(BabyRules::kTrainingItems[1], 10);
    game.click("btnPY");
    game.click("slot2");
    game.shot("baby/train");
    game.click("btnUse10");
    EXPECT_TRUE(game.seesText("只能获得40%的培养经验"));
    game.click("btn_sure");
    EXPECT_EQ(game.textOf("txtValue"), "已满");
    EXPECT_EQ(BackpackData::getCountByItemId(BabyRules::kTrainingItems[1]), 9);
    game.click("btnClose");
    EXPECT_EQ(game.textOf("txtCZ"), "少儿期(60级)");
    EXPECT_FALSE(game.sees("imgMakeLock"));

    game.click("btnMake");
    game.click("btnMakeNow");
    ASSERT_TRUE(UIManager::isShow("BabyFeed")) << "it is too hungry";
    game.give(BabyRules::kFood, 10);
    game.click("btnUse10");
    game.click("btnClose");
    game.click("btnMakeNow");
    EXPECT_EQ(game.textOf("txtLeft"), "0次");
    EXPECT_EQ(game.textOf("txtMyHL"), "100");
    game.click("btnMakeNow");
    EXPECT_TRUE(game.isTold("今日已制造过了，明天再来吧"));

    game.give(BabyRules::kSpecialtyPill, 2);
    game.click("specialty4");
    game.click("btnGH");
    game.doubleTap("btnUse"), game.settle();
    EXPECT_EQ(BackpackData::getCountByItemId(BabyRules::kSpecialtyPill), 1) << "a double tap uses one";
    game.click("btnClose");
    EXPECT_NE(game.textOf("txtMyZJName"), "当前专精：金");
    EXPECT_EQ(game.textOf("txtName"), "火");
}

TEST(Baby, IsRenamedOnlyToAGoodNameByReturnOrItsButton) {
    BabyGame game([](Baby& baby) { baby.name = "阿宝"; });
    const std::pair<const char*, const char*> kRefused[] = {{"一二三四五六七", "最大只能输入6个中文字符"},
                                                            {"a b", "宝贝名称含空格"},
                                                            {"小客服", "宝贝名称有过滤字"},
                                                            {"é", "宝贝名含有非法字符"}};
    for (const auto& [name, notice] : kRefused) {
        game.type("txtBabyName", name);
        game.press(Key::Enter);
        EXPECT_TRUE(game.isTold(notice)) << name;
    }
    game.type("txtBabyName", "小宝");
    game.click("txtSex");
    EXPECT_THAT(game.sent(g_BABY_CODE_RENAME), IsEmpty());
    game.click("btnRename");
    EXPECT_EQ(record().name, "小宝");

    game.type("txtBabyName", "一二三四五六");
    game.press(Key::Enter);
    game.click("czCheckBox");
    EXPECT_EQ(game.textOf("txtBabyName"), "一二三四五六");
    EXPECT_TRUE(record().fights);
    EXPECT_TRUE(game.isTold("战斗中点“召唤”即可上场"));
    game.shot("baby/waits_beside_the_field");

    game.click("btnHelp");
    EXPECT_TRUE(game.seesText("点击名字可以为宝贝改名"));
    game.click("btnClose");
    game.click("babyEquipBtn");
    game.click("avatarLayer");
    EXPECT_EQ(BasePage::openPages().back()->GetClassName(), "BabyProperty");
}

TEST(Baby, ALessonEndsAndTheNextInThePlanStarts) {
    BabyGame game(unschooled);
    game.click("btnLearn");
    EXPECT_EQ(game.textOf("txtKeNeed"), "无");
    game.agree("btnQD");
    EXPECT_EQ(game.textOf("txtKeStatus"), "学习中");
    game.click("course12");
    game.agree("btnQD");
    EXPECT_EQ(game.textOf("txtQD"), "取消计划");

    game.click("btnList2");
    game.click("PanelList__unit3");
    game.click("course15");
    EXPECT_FALSE(game.sees("btn_sure")) << "the lesson before it isn't planned";
    game.agree("course13");
    game.agree("course14");
    game.click("PanelKeList__unit2");
    game.agree("course111");
    game.shot("baby/plan");
    game.setSlow(true);
    game.agree("PanelList__unit3__btnDel");
    game.agree("PanelList__unit5__btnDel");  // would bring the first ones back
    game.setSlow(false);
    game.settle();
    EXPECT_THAT(record().school.plan, ElementsAre(12, 111));

    Clock::setWall(Clock::wall() + 2 * 3600);
    game.wait(1.5);
    EXPECT_EQ(record().school.learning, 12);
    EXPECT_THAT(record().school.plan, ElementsAre(111));
    EXPECT_THAT(game.textOf("PanelList__unit1__txtTime"), StartsWith("01:59:"));
    game.click("btnInfo");
    game.click("btnLearn");
    game.click("btnList1");
    EXPECT_EQ(game.textOf("txtK"), "(1/70)");
    EXPECT_EQ(game.textOf("txtKeName"), "击剑初级第 2 课");
}

TEST(Baby, LearnsAgainAndForgetsWithBoughtManuals) {
    BabyGame game([](Baby& baby) { baby.school = {.courses = {{11, {1, 0, 25}}, {12, {1, 0, 21}}}}; });
    game.give(server::Goods::coin(g_COINS_COIN, 500));
    FuncKey::goTo("ui_BabyUI_2");
    EXPECT_EQ(game.textOf("txtKeName"), "击剑初级第 2 课");
    game.shot("baby/learned");
    game.agree("btnYW");
    game.click("btnBuy");
    game.click("btnCancel");
    EXPECT_EQ(game.textOf("txtK"), "(2/70)");

    game.click("course11");
    EXPECT_FALSE(game.sees("btnYW"));
    game.click("btnQD");
    game.click("btnBuy");
    EXPECT_EQ(game.textOf("txtKeStatus"), "学习中");
    EXPECT_EQ(BackpackData::getCountByItemId(g_BABY_REBUILDITEM), 0);
    Clock::setWall(Clock::wall() + 2 * 3600);
    game.wait(1.5);

    game.click("course12");
    game.agree("btnYW");
    game.click("btnSure");
    EXPECT_EQ(game.textOf("txtK"), "(0/70)");
}

TEST(Baby, LearnsNothingAgainThatItHasMastered) {
    BabyGame game([](Baby& baby) { baby.school.courses = {{11, {g_BABY_ENDLEARNSCORE, 0, 30}}}; });
    game.give(g_BABY_REBUILDITEM);
    FuncKey::goTo("ui_BabyUI_2");
    game.click("course11");
    game.click("btnQD");
    EXPECT_TRUE(game.isTold("无需重修"));
    BabyRequests::learn(11);
    game.settle();
    EXPECT_EQ(game.baby().school.learning, 0);
    EXPECT_EQ(BackpackData::getCountByItemId(g_BABY_REBUILDITEM), 1);
}

TEST(Baby, PointsArePreviewedSpentPlannedAndWashed) {
    BabyGame game(unschooled);
    game.click("btnSetPoint");
    const int lifeBefore = Value(game.textOf("MHP")).toInt();
    const Vec2 plus = Hands::findOnScreen("addTI")->worldBox().center();
    Hands::finger(InputEvent::Kind::TouchBegan, plus);
    game.wait(1.05);
    Hands::finger(InputEvent::Kind::TouchEnded, plus);
    game.settle();
    EXPECT_EQ(game.textOf("valql"), "246");
    const int preview = Value(game.textOf("chMHP").substr(1)).toInt();
    game.click("Label_JR");
    EXPECT_EQ(game.textOf("tipsTitle"), "坚韧度");
    game.click("valql");
    EXPECT_EQ(game.textOf("tipsTitle"), "潜力");
    game.shot("baby/points");
    game.click("btnClose");
    EXPECT_FALSE(game.sees("tipsInfo"));
    game.click("btn_cancel");
    game.agree("btnConfirm");
    EXPECT_THAT(game.baby().points, ElementsAre(0, 4, 0, 0, 0));
    EXPECT_EQ(Value(game.textOf("MHP")).toInt(), lifeBefore + preview);

    game.click("btnRecommend");
    game.click("btn_cancel");
    EXPECT_EQ(game.textOf("valql"), "1");
    game.agree("btnRecommend");
    game.click("subTI");
    game.click("okBtn");
    EXPECT_TRUE(game.isTold("你还有1点尚未分配，请先分配完！"));
    game.click("addXIN");
    game.agree("okBtn");
    EXPECT_EQ(game.textOf("labelTxt"), "取消");
    EXPECT_EQ(BabyData::getPetPoint(), 1);
    game.click("btnClose");

    game.agree("btnReset");
    EXPECT_THAT(game.sent(g_BABY_CODE_XI_DIAN), IsEmpty());
    game.click("btnCancel");
    game.give(g_ITEM_YI_SUI_DAN);
    game.agree("btnReset");
    EXPECT_EQ(game.textOf("valql"), "250");
}

TEST(Baby, ASkillIsRaisedUntilTheBooksRunOutAndBooksAreMerged) {
    BabyGame game(grown);
    game.give(6186, 3);
    game.click("btnSkill");
    game.click("sjBtn");
    game.click("sjBtn");
    EXPECT_EQ(game.textOf("skillNameTxt"), "元素抵抗 Lv.2");
    EXPECT_EQ(game.textOf("countTxt"), "1/2");
    game.give({.items = {{6189, 1, true}, {6190, 5}}});
    game.click("sjBtn");

    game.click("book1");
    game.click("book3");
    EXPECT_TRUE(game.isTold("需要放入初阶秘籍才能合成"));
    game.click("book2");
    EXPECT_EQ(game.textOf("descLabel"), "成功几率：50%");
    game.click("book1__btnTakeBack");
    EXPECT_EQ(game.textOf("descLabel"), "成功几率：未知");
    game.click("book1");
    game.agree("hcBtn");
    EXPECT_EQ(BackpackData::getCountByItemId(6186, 0), 0);
    EXPECT_EQ(game.textOf("descLabel"), "成功几率：未知");

    game.click("plhcBtn");
    game.click("plhcBtn");
    EXPECT_TRUE(game.isTold("请先选择一组秘籍"));
    game.click(game.shownAt("group1").second == 5 ? "group1" : "group2");
    game.click("plhcBtn");
    EXPECT_EQ(BackpackData::getCountByItemId(6190, 0) + BackpackData::getCountByItemId(6191), 3);
    EXPECT_TRUE(game.agrees());
}

TEST(Baby, ChoosesOneCombatSkillAndLearnsFromACard) {
    BabyGame game([](Baby& baby) {
        grown(baby);
        for (const int course : Course::all()) baby.school.courses[course] = {3, 0, 40};
        baby.otherSkills = {{80600, 1}};
    });
    game.give({.items = {{6207}, {g_ITEM_YI_JI_DAN}, {7000}, {7005}, {7202}}});
    game.click("btnSkill");
    game.click("typeBtn_2");
    game.click("skill50004");
    game.shot("baby/locked");
    game.agree("jsBtn");
    game.click("sjBtn");
    EXPECT_EQ(game.textOf("skillNameTxt"), "小试牛刀 Lv.1");
    game.shot("baby/combat");
    game.click("skill50001");
    EXPECT_FALSE(game.sees("jsBtn") || game.sees("sjBtn"));
    game.agree("cxxzBtn");
    EXPECT_TRUE(game.sees("jsBtn"));

    game.click("typeBtn_3");
    EXPECT_FALSE(game.sees("card3")) << "one of them teaches the base form of its super skill";
    game.click("card1");
    EXPECT_EQ(game.textOf("descLabel"), "100%");
    game.shot("baby/cards");
    game.agree("xxBtn");
    EXPECT_THAT(record().otherSkills, SizeIs(2));
    EXPECT_EQ(game.textOf("descLabel"), "未知");
    game.click("btnInfo");
    game.click("btnProSkill");
    game.shot("baby/aptitudes");
    game.click("PanelList__unit1");
    EXPECT_TRUE(UIManager::isShow("SummonBeastSkillTipsUI"));
}

TEST(Baby, AnAdvancedSkillBecomesASuperSkillForBoughtStones) {
    BabyGame game([](Baby& baby) {
        grown(baby);
        baby.otherSkills = {{80000, 1}, {80200, 1}, {80205, 1}};
    });
    game.give({.coins = {{g_COINS_COIN, 10'000}}, .items = {{236, 22}}});
    game.click("btnSkill");
    game.click("typeBtn_3");
    game.click("shengJieBtn");
    EXPECT_FALSE(game.sees("skill80000")) << "only the advanced form can be raised";
    EXPECT_EQ(game.textOf("countTxt"), "22/20");
    EXPECT_THAT(whatFor(*ItemsConf::getItemsDataByItemId(236)), HasSubstr("提升为超级技能"));
    game.click("skill80205");
    game.shot("baby/super-skill");
    game.agree("btnRaise");
    EXPECT_THAT(record().otherSkills, ElementsAre(Pair(80000, 1), Pair(80200, 1), Pair(80605, 1)));
    EXPECT_EQ(game.textOf("countTxt"), "2/20");
    game.click("btnRaise");
    EXPECT_TRUE(UIManager::isShow("ItemConsumeTipsUI"));
}

TEST(Baby, TheCardsOnSaleTeachSkillsThatCanRise) {
    BabyGame game(grown);
    game.give(server::Goods::coin(g_COINS_MONEY, 5000));
    server::sellBabyGoods(game.server.player());
    game.settle();
    game.click("btnSkill");
    game.click("typeBtn_3");
    game.click("card1");
    game.click("xxBtn");
    game.click("shengJieBtn");
    EXPECT_EQ(record().otherSkills.size(), 1u);
    EXPECT_EQ(game.textOf("countTxt"), "0/20");
}

TEST(Baby, NothingOfItShowsToTheNextRole) {
    BabyGame game;
    game.click("btnViewAdv");
    game.shot("baby/details");
    game.click("btnWS");
    game.server.options.startLevel = 1;
    setLoginWin();
    game.wait(1);
    game.enterWorld("叶小满");
    game.settle();
    EXPECT_FALSE(UIManager::isShow("BabyFeed") || UIManager::isShow("BabyProperty"));
    EXPECT_FALSE(record().name || record().attributes || record().school.GetKeCurrCount() > 0);
    FuncKey::goTo("ui_BabyUI");
    EXPECT_TRUE(game.isTold("你还没有宝贝，无法使用！"));
}

}  // namespace
}  // namespace vuro
