#include "features/arena/ChallengeUI.h"

#include "config/help/RuleTexts.h"
#include "engine/widget/ImageView.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/cells/RoleHead.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr size_t kOpponents = 3, kReportsShown = 3;

Arena& arena() { return Arena::getInstance(); }

std::string reportLines() {
    std::string lines;
    for (size_t i = 0; i < std::min(arena().reports.size(), kReportsShown); ++i) {
        const auto& [foe, won, rank] = arena().reports[i];
        lines += won ? valueToString("你战胜了", foe, "，排名第", rank, "\n")
                     : valueToString("你败给了", foe, "，排名不变\n");
    }
    return lines.empty() && arena().prtimes ? "还没有战报" : lines;
}

}  // namespace

ChallengeUI::ChallengeUI() : Page("ChallengeUI") {
    setReopenedAfterFight();
    setStackPage();
    button("lineUpBtn", [] { UIManager::callUIFunction("StarFightUI", "ShowDataUI"); });
    button("ruleBtn", [] { showRules(ChallengeDescConf::getDescByKey("challengeRuleDesc")); });
}

void ChallengeUI::showSample() {
    arena().rank = 86;
    arena().bestRank = 80;
    arena().opponents = {{60, "司徒青崖", 48, 1}, {73, "乾元山金光洞太乙真人门下", 45, 4}, {85, "燕归迟", 41, 5}};
    arena().battleArr = {{60, {1000104, 1000106, 1000112}}, {73, {1000114, 1000115}}, {85, {1000103}}};
    arena().prtimes = 5;
    arena().reports = {{"慕容听雪", true, 86}, {"云无涯", false, 93}, {"叶惊鸿", true, 91}};
    Show();
}

void ChallengeUI::AfterCreate() {
    watch(arena().changed, [this] { updateUI(); });
    updateUI();
    NetSend(C2S_PKRANKING_REPORT);
    NetSend(C2S_PKRANKING_GET_INFO);  // with the number of tries everything is known
}

void ChallengeUI::updateUI() {
    RoleHead::create(&get<ImageView>("myHead"), OwnPlayer::getInstance().body());
    const auto times = arena().prtimes;
    setText("rankTxt", arena().rank > 0 ? valueToString("我的排名：", arena().rank) : times ? "未上榜" : "");
    setText("bestTxt", arena().bestRank > 0 ? valueToString("最高排名：", arena().bestRank) : "");
    setText("timesTxt", times ? valueToString("剩余挑战次数：", *times) : "");
    get("rankChange").setVisible(arena().g_showChallengeRankChange == 1);
    setText("reportTxt", reportLines());
    for (size_t i = 0; i < kOpponents; ++i) {
        const std::string card = valueToString("opponent", i + 1);
        get(card).setVisible(i < arena().opponents.size());
        if (i < arena().opponents.size()) drawOpponent(card, arena().opponents[i]);
    }
}

void ChallengeUI::drawOpponent(const std::string& card, const Arena::Opponent& opponent) {
    setText(card + "__rank", valueToString("第", opponent.rank, "名"));
    setText(card + "__name", opponent.name);
    setText(card + "__level", valueToString(opponent.level, "级"));
    RoleHead::create(&get<ImageView>(card + "__head"), opponent.body);
    const std::vector<int>& helpers = arena().battleArr[opponent.rank];
    for (Node* head : get(card + "__helpers").children()) {
        const auto index = size_t(head->tag() - 1);
        head->setVisible(index < helpers.size());
        if (index < helpers.size()) RoleHead::create(static_cast<ImageView*>(head), helpers[index]);
    }
    get(card + "__chanllengeBtn").setBright(arena().prtimes > 0);
    button(card + "__chanllengeBtn", [rank = opponent.rank] {
        NetSendScript("c2s_pkranking_fight", Value::table({{"rank", rank}}));
    });
}

}  // namespace vuro
