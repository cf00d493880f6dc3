/*
 * Brings a guild leader to one NPC after another and checks that the chosen menu entry opens its
 * window, that calendar rows end at an NPC naming the activity, and that a guild errand pays once
 * and is then refused. A visit has a fixed order: stand by the NPC, have the client go to "npc_"
 * plus his number, then pick an entry by its label. The server lives in the same process, so a
 * test can compare what the screen shows with the role's own counters.
 */
#include "config/activities/ActivityConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/state/FightState.h"
#include "features/activities/Joining.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "server/Maps.h"
#include "server/features/activities/Calendar.h"
#include "server/features/guild/Guilds.h"
#include "support/OnlineGame.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

// A guild's leader of a high level, among the NPCs.
class Visitor : public OnlineGame {
public:
    Visitor() {
        // Both options are set before enterWorld, so the player already enters with this level and
        // among NPCs.
        server.options.startLevel = 85;
        server.options.inhabited = true;
        enterWorld();
        // The coins are written straight into the server's role before the request to found the
        // guild goes out, and the frames after it give the request time to be answered.
        role().coins[g_COINS_GMONEY] = 1500;
        NetSendScript("c2s_create_faction", Value::table({{"name", "云溪"}}));
        frames(5);
    }

    // A reference to the server's live role, so a write takes effect there and later reads show
    // the current counters.
    server::Role& role() { return server.player().role; }

    // Closing the pages first keeps the menu of an earlier visit from being taken for the new one.
    // The NPC's row is dereferenced without a test, so npcId has to be in NpcInfoConf.
    void standBy(int npcId) {
        BasePage::CloseAll();
        const NpcRow& npc = *NpcInfoConf::getDataById(npcId);
        server.world.transfer(server.player(), server::freePlaceNear({npc.mapId, {npc.mapX + 2, npc.mapY - 1}}));
        wait(0.5);
    }

    // Goes through btnindex1, btnindex2 and so on until a number isn't on screen, and touches the
    // first entry containing the label. False means that no menu came or that no entry matched.
    [[nodiscard]] bool choose(std::string_view label) {
        if (!waitFor("btnindex1__btnSel")) return false;
        wait(0.5);
        for (int line = 1; sees(valueToString("btnindex", line)); ++line) {
            const Node* entry = Hands::findOnScreen(valueToString("btnindex", line));
            // The comma discards the result of touch, so true says that an entry was touched, not
            // that its window has opened.
            if (shows(*entry, label)) return touch(entry->worldBox().center()), true;
        }
        return false;
    }

private:
    // The text may sit deeper inside the entry, so the search goes down through the children; a
    // node that isn't a Widget just passes it on.
    static bool shows(const Node& node, std::string_view label) {
        const auto* widget = dynamic_cast<const Widget*>(&node);
        if (widget && widget->text().find(label) != std::string::npos) return true;
        return std::ranges::any_of(node.children(), [&](const Node* child) { return shows(*child, label); });
    }
};

TEST(Entrances, ServicesOpenTheirWindows) {
    struct Case {
        int npc;
        std::string_view label, window;
    };
    Visitor game;
    server::grant(game.server.player(), server::Goods::item(3011));  // for the apothecary
    for (const auto& [npc, label, window] : {Case{140003, "商会", "SHBuyUI"},
                                             {140004, "分解", "ResolveEquipUI"},
                                             {140006, "我的宝贝", "BabyProperty"},
                                             {140009, "炼药", "CommitTaskItemUI"},
                                             {140010, "礼包码", "ExchangeCodeUI"},
                                             {140012, "章节", "MissionUI"},
                                             {140012, "双倍", "DoubleUI"},
                                             {140021, "考考我", "AnswerUI"},
                                             {140037, "扫荡", "ActivitySaoDangUI"},
                                             {140071, "生辰纲", "EscortUI"},
                                             {140072, "挑战任务", "SchoolChallengeUI"},
                                             {200117, "排行", "QiXinXieLiRankUI"},
                                             {200118, "商店", "FactionShop"},
                                             {140006, "垂钓", "TaskProgress"},
                                             {200687, "猜个谜", "TaskPuzzleUI"},
                                             {200689, "押一把", "TaskDiceUI"},
                                             {200690, "划一拳", "TaskMoraUI"}}) {
        game.standBy(npc);
        FuncKey::goTo(valueToString("npc_", npc));
        // A missing entry ends the whole test, whereas a window that doesn't open is noted and the
        // next NPC still gets his turn.
        ASSERT_TRUE(game.choose(label)) << label;
        EXPECT_TRUE(game.waitUntil([&] { return IsPageShow(window); })) << window;
    }
}

TEST(Entrances, TheCalendarLeadsToAnNpcWhoOffersTheActivity) {
    Visitor game;
    for (const ActivityRow& row : ActivityConf::data()) {
        if (!server::isActivityOffered(game.server, row.id) || !row.dumpUrl.starts_with("npc_")) continue;
        // Cutting four characters drops "npc_", so "npc_140021" becomes 140021.
        game.standBy(std::stoi(std::string(row.dumpUrl.substr(4))));
        goToActivity(row);
        // The talk window alone would prove little, so the activity's name has to be readable as
        // well.
        EXPECT_TRUE(game.waitUntil([&] { return IsPageShow("NpcTalkUI") && game.seesText(row.name); })) << row.name;
    }
}

TEST(Entrances, TheStewardsBanditsPayTheGuildOnceADay) {
    constexpr int kSteward = 200117, kBandits = 2008;
    Visitor game;
    const auto setOut = [&] {
        game.standBy(kSteward);
        FuncKey::goTo(valueToString("npc_", kSteward));
        return game.choose("强盗");
    };
    ASSERT_TRUE(setOut());
    game.tap("cmd10");
    // The errand is a walk and a fight, hence the long limit of 120. The server's own count tells
    // when it is done.
    ASSERT_TRUE(game.waitUntil([&] { return server::timesDone(game.role(), kBandits) == 1; }, 120));
    EXPECT_EQ(server::livenessOf(game.role()), 5);
    EXPECT_EQ(server::contributionOf(game.server.player()), 20);
    // The server may have counted the round while the client is still in the fight, and the second
    // visit has to start outside it.
    ASSERT_TRUE(game.waitUntil([] { return !fightState().inFight; }));
    // The entry can still be chosen after the round is used up; the refusal comes as a text
    // afterwards.
    ASSERT_TRUE(setOut());
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("今天的次数已经用完了"); }, 20));
}

}  // namespace
}  // namespace vuro
