/*
 * Ties the battle feature to its surroundings: incoming frames and scripts, result windows, chat,
 * start and reset. registerBattle is the entry and calls the smaller register functions by
 * subject, which mostly bind a message name to a handler. Signals between the fight's own parts
 * are connected in a start callback rather than during registration. State is not kept here;
 * handlers reach it through combat() and the getInstance() objects, and forgetFights clears it on
 * reset.
 */
#include "base/Log.h"
#include "core/Features.h"
#include "features/battle/Fights.h"
#include "features/battle/fight/BattleHandlers.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/fight/Replay.h"
#include "features/battle/peerless/PeerlessTargets.h"
#include "features/battle/results/CampData.h"
#include "features/battle/results/ChallengeLose.h"
#include "features/battle/results/ChallengeWin.h"
#include "features/battle/results/DemonData.h"
#include "features/battle/results/FightData.h"
#include "features/battle/scene/Picking.h"
#include "features/battle/scene/TCombat.h"
#include "features/chat/ChatLines.h"
#include "features/home/Home.h"
#include "ui/page/OpenPages.h"
#include "ui/page/UIManager.h"
#include "ui/tips/tips.h"
#include "world/looks/ChatBubble.h"

namespace vuro {

void registerCommands(Features& features);  // a part of it

namespace {

using UIManager::callUIFunction;

void registerFightMessages(Features& features) {
    // The callback holds a reference to the handler and not a copy, so what battleHandlers()
    // returns must outlive the registration.
    for (const BattleHandler& handler : battleHandlers())
        features.frame(std::string(handler.name), [&handler](const NetMessage& frame) { handler.handle(frame.msg); });
    features.frame("videoPlay", [](const NetMessage& frame) { videoPlay(frame.msg); });
}

// Only ever sets: a kind of 0 or less leaves both fields as they were. Kind 1 sets bMarry and,
// being above 0, m_iSpecialCombatType as well.
void onSpecialKind(const Value& data) {
    constexpr int kWedding = 1;
    const int kind = data["41"].toInt();
    if (kind == kWedding) combat().bMarry = true;
    if (kind > 0) combat().m_iSpecialCombatType = kind;
}

// The keys of the message are the indexes and the values their texts; an index that is not sent is
// not touched.
void onTeamOrders(const Value& orders) {
    for (const auto& [index, text] : orders.entries()) TCombat::SetCommand(index.toInt(), text.toText());
}

void registerMarks(Features& features) {
    features.script("S61", onSpecialKind);
    // The mark is set first, so that renewTargets already runs with the new one. A message without
    // an index passes on no value.
    features.script("S99", [](const Value& data) {
        TCombat::SetJiHuo(data["index"].maybeInt());
        Nodouble::renewTargets();
    });
    features.script("S100", onTeamOrders);
    // Shares its handler with S100 except that an empty message removes all orders, where S100
    // would do nothing with it.
    features.script("S101",
                    [](const Value& orders) { orders.empty() ? TCombat::DelAllCommand() : onTeamOrders(orders); });
}

// One row per message whose result goes to s2c_showBattleResultUI; a new kind of fight needs only
// a new row. With quietWin a win opens no window, while a loss still does.
struct ResultMessage {
    const char* name;
    int battleType;
    bool quietWin;
};

// Must keep static storage, since the callbacks made in registerResults refer to these rows for as
// long as they are registered.
constexpr ResultMessage kResultMessages[] = {
    {"s2cXJChlgResult", g_BATTLE_TYPE_XXXF, true},
    {"s2cPKRankingResult", g_BATTLE_TYPE_CHALLENGE, true},
    {"s2cMissionResult", g_BATTLE_TYPE_MISSION, false},
    {"s2cDungeonResult", g_BATTLE_TYPE_DUNGEON, false},
    {"s2cPKRandomResult", g_BATTLE_TYPE_HUOLIPK, false},
    {"s2cHellInsresult", g_BATTLE_TYPE_HELL, true},
    {"s2c_team_instance_reward", g_BATTLE_TYPE_TEAM_INSTANCE, true},
    {"s2cLiLianResuslt", g_BATTLE_TYPE_TRAINING, true},
    {"s2c_xm_fight_result", g_BATTLE_TYPE_XIN_XIN_MO, false},
    {"lmf_s2c_fight_fail", g_BATTLE_TYPE_YE_WAI_LIAN_JI, false},
    {"s2cTMDungeonResult", g_BATTLE_TYPE_ZDFB, false},
    {"s2c_WB_xt_lost", g_BATTLE_TYPE_TREASUREMAP, false},
};

// A win, status 1, is only logged. Any other status goes on and so comes out as a loss of kind
// kPlainFight.
void s2cFightResult(const Value& result) {
    cclogex("s2cFightResult:", result["status"]);
    if (result["status"].toNumber() != 1) s2c_showBattleResultUI(kPlainFight, result);
}

// Two windows use the same line-up: the fight's own and the verdict, which redraws itself if it is
// already open.
void s2c_get_team_lineup(const Value& data) {
    callUIFunction("StarGeneralFightUI", "setData", data["lineup"]);
    ChallengeWin::getInstance().updateMyBattleArrayInfo(data["lineup"]);
}

void showTeamCopyRatingsUI(const Value& record) {
    callUIFunction("TeamCopyRatingsUI", "setData", record);
    UIManager::showUI("TeamCopyRatingsUI");
}

void registerResults(Features& features) {
    features.window<ChallengeWin>("ChallengeWin");
    features.window<ChallengeLose>("ChallengeLose");
    for (const ResultMessage& message : kResultMessages) {
        features.script(message.name, [&message](const Value& result) {
            s2c_showBattleResultUI(message.battleType, result, message.quietWin);
        });
    }
    features.script("S14", s2cFightResult);
    features.script("s2c_fight_output",
                    [](const Value& records) { FightData::getInstance().pushOutputResult(records); });
    features.script("s2cQieChuoRankingResult", "RankUI", "fightResult");
    features.script("s2c_get_team_lineup", s2c_get_team_lineup);
    features.script("s2c_team_instance_appraise", showTeamCopyRatingsUI);
}

// The method is a template argument, so each instance is a plain function without captures, and
// DemonData is fetched at the time of the call.
template <void (DemonData::*reply)(const Value&)>
void toDemonData(const Value& data) {
    (DemonData::getInstance().*reply)(data);
}

void registerDemonTrial(Features& features) {
    // These two messages get a handler that does nothing, so their names are registered though
    // their content is not used.
    for (const char* unread : {"demon_Info", "demon_LeftCount"}) features.script(unread, [](const Value&) {});
    features.script("demon_FightInfo", toDemonData<&DemonData::demon_FightInfo>);
    features.script("demon_Reward", toDemonData<&DemonData::demon_Reward>);
    features.script("demon_RewardConf", toDemonData<&DemonData::demon_RewardConf>);
    features.script("demon_result", toDemonData<&DemonData::demon_result>);
    features.script("demon_DeadList", toDemonData<&DemonData::demon_DeadList>);
    features.script("demon_LineUp", toDemonData<&DemonData::demon_LineUp>);
}

// Runs each time the queue reports a round as played. The teacher hears of the round's end before
// a replay moves on through runVideo.
void GetNextFightResult() {
    fightTeacher->RoundEnd();
    if (combat().videoPlay) runVideo();
}

// Leaves the fight first, then empties the data that outlives a single fight, so that nothing of
// it carries over the reset.
void forgetFights() {
    Fights::leave();
    FightData::getInstance().pushFighter({});
    CampData::getInstance().clear();
    DemonData::getInstance().clear();
}

}  // namespace

void registerBattle(Features& features) {
    ChatLines::getInstance().spoken.connect([](const ChatSender& sender, const std::string& text) {
        // Speech goes to the fight only while one is shown and the sender has no oid; the bubble
        // is found by the sender's id.
        if (!sender.oid && Fights::isShown()) Fights::showChat(sender.id, text, {sender.qp, sender.job});
    });
    registerFightMessages(features);
    registerMarks(features);
    registerCommands(features);
    registerResults(features);
    registerDemonTrial(features);
    features.start(TCombat::preloadGround);
    // From here on the parts react to each other without calls from this function: a played round,
    // the star fight button, and the beginning and end of a fight.
    features.start([] {
        fightResults().roundPlayed.connect(GetNextFightResult);
        Home::events().starFightPressed.connect([] { combat().selStarFight = true; });
        Fights::events().began.connect([] { CheckFightOpenUI(); });
        Fights::events().ended.connect(ShowFightOpenUI);
        // A question about the fight goes with it, and one of a window that the fight has closed.
        for (auto* event : {&Fights::events().began, &Fights::events().ended}) event->connect(tips::closeOwn);
    });
    features.reset(ResetStage::Battle, forgetFights);
}

}  // namespace vuro
