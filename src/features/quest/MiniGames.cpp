#include "features/quest/MiniGames.h"

#include <utility>

#include "base/Random.h"
#include "config/world/maps/NpcInfoConf.h"
#include "engine/widget/ImageView.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

struct Riddle {
    std::string_view question;
    std::array<std::string_view, 3> answers;
    int right;
};

constexpr Riddle kRiddles[] = {
    {"姜太公在哪条河边垂钓？", {"黄河", "渭水", "淮水"}, 1},
    {"哪吒的师父是谁？", {"太乙真人", "元始天尊", "申公豹"}, 0},
    {"比干生有一颗什么心？", {"赤子之心", "菩提之心", "七窍玲珑心"}, 2},
    {"雷震子吃了什么才长出双翅？", {"仙杏", "蟠桃", "灵芝"}, 0},
    {"杨戬比常人多了什么？", {"一条手臂", "一只眼睛", "一对翅膀"}, 1},
};

constexpr std::string_view kHands[] = {"石头", "剪刀", "布"};  // each beats the next
constexpr int kHighestLowThrow = 3;

Ref<Node> picture(std::string_view kind, int number) {
    return make<ImageView>(valueToString("quest/", kind, number, ".png"));
}

}  // namespace

MiniGame::MiniGame(std::string className) : ChoicePage(std::move(className)) {
    button("btnClose", [this] { leaveWith(std::nullopt); });
}

void MiniGame::showUIByData(Done done) { showByNpcId(0, std::move(done)); }

void MiniGame::showByNpcId(int npcId, Done done) {
    Close();
    npcId_ = npcId;
    if (Show()) done_ = std::move(done);
}

std::string_view MiniGame::opponent() const {
    const NpcRow* npc = NpcInfoConf::getDataById(npcId_);
    return npc ? npc->npcName : "对方";
}

void MiniGame::end(bool won, std::string_view verdict) {
    TipsLayer::Instance().showNoticeMsg(verdict);
    leaveWith(won ? 1 : 0);
}

void MiniGame::BeforeClose() { done_ = nullptr; }

void MiniGame::leaveWith(std::optional<int> result) {
    const Done done = std::exchange(done_, nullptr);
    Close();
    if (done) done(result);
}

void TaskPuzzleUI::AfterCreate() {
    const Riddle& riddle = kRiddles[Random::between(0, static_cast<int>(std::size(kRiddles)) - 1)];
    std::vector<Choice> choices;
    for (int i = 0; i < std::ssize(riddle.answers); ++i) {
        const bool right = i == riddle.right;
        const std::string verdict = right ? "答对了！" : valueToString("答错了，是", riddle.answers[riddle.right]);
        choices.push_back(
            {std::string(riddle.answers[i]), "", picture("answer", i), [=, this] { end(right, verdict); }});
    }
    pose("答题", riddle.question, choices);
}

void TaskMoraUI::AfterCreate() {
    std::vector<Choice> choices;
    for (int hand = 0; hand < std::ssize(kHands); ++hand)
        choices.push_back({std::string(kHands[hand]), "", picture("hand", hand), [=, this] { play(hand); }});
    pose("猜拳", valueToString(opponent(), "要与你猜拳，一局定胜负。"), choices);
}

void TaskMoraUI::play(int hand) {
    const int theirs = Random::between(0, 2);
    const std::string shown = valueToString(opponent(), "出了", kHands[theirs]);
    if (theirs == hand) return setText("txtQuestion", shown + "，平手，再来！");
    const bool won = theirs == (hand + 1) % 3;
    end(won, shown + (won ? "，你赢了！" : "，你输了"));
}

void TaskDiceUI::AfterCreate() {
    pose("掷骰子", valueToString(opponent(), "摇好了骰子，你押大还是押小？"),
         {{"押小", "一至三点", picture("bet", 0), [this] { bet(false); }},
          {"押大", "四至六点", picture("bet", 1), [this] { bet(true); }}});
}

void TaskDiceUI::bet(bool high) {
    const int thrown = Random::between(1, 6);
    const bool won = high == (thrown > kHighestLowThrow);
    end(won, valueToString("开出", thrown, "点，", won ? "你赢了！" : "你输了"));
}

}  // namespace vuro
