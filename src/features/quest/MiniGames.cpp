#include "features/quest/MiniGames.h"

#include <utility>

#include "base/Random.h"
#include "config/quiz/Quizzes.h"
#include "config/world/maps/NpcInfoConf.h"
#include "engine/widget/ImageView.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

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
    tell(verdict);
    leaveWith(won ? 1 : 0);
}

void MiniGame::BeforeClose() { done_ = nullptr; }

void MiniGame::leaveWith(std::optional<int> result) {
    const Done done = std::exchange(done_, nullptr);
    Close();
    if (done) done(result);
}

void TaskPuzzleUI::AfterCreate() {
    const auto riddles = JieRiDaTiConf::data();
    const int count = static_cast<int>(riddles.size());
    riddle_ = (riddle_ + Random::between(1, count - 1)) % count;
    const NumberedQuestion& riddle = riddles[riddle_];
    const auto options = riddle.options();
    const int right = riddle.rightOption - 1;
    const int leftOut = (right + Random::between(1, 3)) % 4;  // there is room for three
    std::vector<Choice> choices;
    for (int i = 0; i < std::ssize(options); ++i) {
        if (i == leftOut) continue;
        const std::string verdict = i == right ? "答对了！" : valueToString("答错了，是", options[right]);
        choices.push_back({std::string(options[i]), "", picture("answer", static_cast<int>(choices.size())),
                           [=, this] { end(i == right, verdict); }});
    }
    pose("猜谜", riddle.desc, choices);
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
