/*
 * Plays through the skill window against a test server: points and silver are granted there,
 * skills are raised by tapping, and the results are read from JobSkills, the notices and the red
 * dot on the home button. Some tests send the server's messages by hand instead, to fix their
 * order or contents.
 */
#include <gmock/gmock.h>

#include "features/entry/InWorld.h"
#include "features/home/Home.h"
#include "features/skills/SkillsUI.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/JobSkills.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "server/Goods.h"
#include "ui/kit/RedCircle.h"

namespace vuro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

bool homeButtonHasDot() { return Home::getChild("btnSkill")->child(Func::kRedCircleTag) != nullptr; }

void tapFirstSkill(Game& game) {
    const Node& icon = SkillsUI::getInstance().get("type1__icon");
    game.touch(icon.worldBox().center());
}

TEST(Skills, APointIsPointedOutSpentAndAnnounced) {
    InWorld game({.draw = true});
    EXPECT_FALSE(homeButtonHasDot());
    server::grant(game.server.player(), server::Goods::coin(g_COINS_SP, 1));
    game.wait(0.2);
    EXPECT_TRUE(homeButtonHasDot() && JobSkills::CheckFirstSkill());
    game.takeNotices();

    SkillsUI::getInstance().Show();
    EXPECT_TRUE(game.seesText("60级开放"));
    game.shot("skills-new");
    tapFirstSkill(game);
    game.tap("btnUp");
    game.wait(0.2);
    EXPECT_THAT(game.takeNotices(), Contains(HasSubstr("技能升级到2级")));
    EXPECT_TRUE(game.seesText("2级效果"));
    EXPECT_FALSE(game.seesText("<fun>") || game.seesText("<br>"));
    EXPECT_FALSE(homeButtonHasDot());
    game.wait(4);
    game.shot("skills-raise");

    // The only point is spent, so the client refuses by itself and the server has still seen one
    // request.
    game.tap("btnUp");
    game.wait(0.2);
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("技能点不足")));
    EXPECT_EQ(game.server.receivedScripts("c2s_skill_up").size(), 1u);
}

TEST(Skills, EachOfSeveralQuickTapsRaisesALevel) {
    OnlineGame game;
    game.server.options.startLevel = 60;
    game.enterWorld();
    // Far more than six raises need, so only a tap that gets lost could lower the count.
    server::grant(game.server.player(),
                  server::Goods::coin(g_COINS_SP, 1000) + server::Goods::coin(g_COINS_MONEY, 9'000'000));
    SkillsUI::getInstance().Show();
    tapFirstSkill(game);
    game.wait(1);
    // Taken once, before the tapping starts, so the later taps don't look for the button again and
    // simply hit whatever lies at that spot.
    const Vec2 button = Hands::findOnScreen("btnUp")->worldBox().center();
    for (int taps = 0; taps < 6; ++taps) game.touchAtOnce(button), game.wait(0.2);
    EXPECT_EQ(game.server.receivedScripts("c2s_skill_up").size(), 6u) << "the gains in power lie over nothing";
}

TEST(Skills, AllRiseAtOnceUntilNothingCan) {
    OnlineGame game({.draw = true});
    game.server.options.startLevel = 60;
    game.enterWorld();
    game.wait(1);
    server::grant(game.server.player(), server::Goods::coin(g_COINS_MONEY, 300'000));
    game.wait(0.2);
    SkillsUI::getInstance().showUIByTab(SkillsUI::kHero);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("80级转职为英雄后开放"); }));
    game.wait(5);
    game.shot("skills-veteran");
    const int64_t silver = OwnPlayer::getInstance().getSelfMoney();
    // Read before anything is raised, because the price changes with the levels and is compared
    // with the silver spent at the end.
    const SkillRaise price = JobSkills::priceOfAll();
    EXPECT_TRUE(game.seesText(valueToString("需", price.points, "技能点、", price.money, "银两")));
    // The first round raises all it can and the second finds nothing left. The question about the
    // cost comes only when something can rise, so btn_sure is tapped only then, and the second
    // round must cost nothing.
    for (const char* notice : {"一键升级成功", "没有技能可升级"}) {
        game.tap("btnAllLevelUp");
        if (JobSkills::CheckCanLevelUp()) game.tap("btn_sure");  // much silver at once
        EXPECT_TRUE(game.waitUntil([&] { return game.seesText(notice); })) << notice;
        EXPECT_FALSE(JobSkills::CheckCanLevelUp());
        EXPECT_TRUE(game.seesText("银两不足"));
        game.wait(0.5);
    }
    EXPECT_EQ(OwnPlayer::getInstance().getSelfMoney(), silver - price.money);
    game.server.player().script("S201", Value::table({{"pm", 1}}));
    game.wait(5);
    game.tap("tabHeroSk");
    EXPECT_TRUE(game.seesText("英雄胆"));
    game.shot("skills-hero");
}

TEST(Skills, AChoiceForAutomaticFightsBuildsOnTheOneBeforeItsAnswer) {
    InWorld game;
    // The server stays silent, so the test decides when each answer comes. The answer to the first
    // request arrives after the second was made and must not undo it, so 1002 stays. The next
    // answer has no newer request behind it and is taken as it is, even though it drops 1001.
    game.server.replaceScript("c2s_auto_skill", [](server::Player&, const Value&) {});
    const auto answer = [&game](const Value& ids) {
        game.say(S2C_SCRIPT_DEAL, scriptMessage("L_S2C_M_1_2", Value::table({{"2", ids}})));
    };
    JobSkills::requestAutoSkills({1001});
    JobSkills::requestAutoSkills({1001, 1002});
    answer(Value::list({1001}));
    EXPECT_THAT(JobSkills::autoSkills(), ElementsAre(1001, 1002));
    answer(Value::list({1002}));
    EXPECT_THAT(JobSkills::autoSkills(), ElementsAre(1002));
}

TEST(Skills, WithTheWindowClosedARiseIsSilent) {
    InWorld game;
    game.say(S2C_SKILL_UPDATE, Value::table({{"oid", game.oid()}, {"id", 1001}, {"level", 5}}));
    game.say(S2C_SKILL_UPALL, Value::table({{"type", 2}}));
    EXPECT_EQ(JobSkills::levelOf(1001), 5);
    EXPECT_THAT(game.takeNotices(), IsEmpty());
    // A list without any skills replaces what was known, so the level falls back to 0.
    game.say(S2C_SKILL_LIST, Value::table({{"oid", game.oid()}}));
    EXPECT_EQ(JobSkills::levelOf(1001), 0);
}

}  // namespace
}  // namespace vuro
