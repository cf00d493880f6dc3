// The picture quiz: ten questions a run. The client judges them; each is paid once, in its turn.
#include "config/quiz/AnswerConf.h"
#include "config/quiz/QuizEventRules.h"
#include "server/Draw.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/items/Prizes.h"

namespace vuro::server {

namespace {

using namespace QuizEventRules;

constexpr int kActivity = Activities::qiYuanId;
constexpr size_t kQuestions = 10;
constexpr int kGift = 6379;

struct QuizSheet {
    int64_t run = 0;  // its beginning
    std::vector<int> ids;
    int right = 0, wrong = 0, help = 0;
    bool rewarded = false;
    SAVED_AS("quizEvent", run, ids, right, wrong, help, rewarded)

    int answered() const { return right + wrong; }
};

bool takeGift(QuizSheet& sheet) { return sheet.right >= kRightForGift && !std::exchange(sheet.rewarded, true); }

Mail gift() { return {"曜穹奇缘", "你答对了大半的题目，礼物随信附上。", Goods::item(kGift)}; }

// The client asks for the gift when its window closes. Who has left with it open gets it by mail.
void mailMissedGift(Player& player, QuizSheet& sheet) {
    if (takeGift(sheet)) sendMail(player.server, player.role, gift());
}

// An empty one until the questions of this run have been asked for.
QuizSheet& sheetOf(Player& player) {
    QuizSheet& sheet = player.role.state<QuizSheet>();
    if (const int64_t run = activityRun(player.server, kActivity).begin; sheet.run != run) {
        mailMissedGift(player, sheet);
        sheet = {.run = run};
    }
    return sheet;
}

void onQuestions(Player& player, const Value&) {
    if (!requireActivity(player, kActivity)) return;
    QuizSheet& sheet = sheetOf(player);
    if (sheet.ids.empty()) sheet.ids = drawIds(AnswerConf::data(), kQuestions);
    player.script("s2c_getQuestions", Value::table({{"ids", toSaved(sheet.ids)},
                                                    {"right", sheet.right},
                                                    {"wrong", sheet.wrong},
                                                    {"help", sheet.help},
                                                    {"reward", sheet.rewarded ? 1 : 0}}));
}

void onAnswer(Player& player, const Value& request) {
    QuizSheet& sheet = sheetOf(player);
    if (sheet.answered() >= std::ssize(sheet.ids) || request["idx"].maybeInt() != sheet.answered()) return;
    const int right = request["answer"].toInt() == 1, wrong = 1 - right, level = player.role.level;
    sheet.right += right;
    sheet.wrong += wrong;
    grant(player,
          Goods::coin(g_COINS_MONEY, silverFor(level, right, wrong)) + Goods{.exp = expFor(level, right, wrong)});
    if (sheet.answered() == std::ssize(sheet.ids)) countActivity(player, kActivity);
}

void onHelp(Player& player, const Value&) {
    QuizSheet& sheet = sheetOf(player);
    if (!sheet.ids.empty() && sheet.help < totalHelpNum) ++sheet.help;
}

// The client asks whenever its window closes, so a refusal is silent.
void onGift(Player& player, const Value&) {
    if (!takeGift(sheetOf(player))) return;
    deliver(player.server, player.role, gift());
    player.script("s2c_getQuestionReward", Value::table());
}

}  // namespace

void openPictureQuiz(Player& player) {
    if (requireActivity(player, kActivity)) player.script("s2cShowUiFn", Value::table({{"uikey", "AnswerUI"}}));
}

void registerQuizEvent(Server& server) {
    mustBeOfUse(ItemAmount{kGift});
    offerActivity(server, kActivity);
    server.onScript("c2s_getQuestions", onQuestions);
    server.onScript("c2s_answerQuestion", onAnswer);
    server.onScript("c2s_helpQuestion", onHelp);
    server.onScript("c2s_getQuestionReward", onGift);
    server.service<CalendarEvents>().dayTurned.connect([](Player& player) { mailMissedGift(player, sheetOf(player)); });
}

}  // namespace vuro::server
