#include "server/features/Questions.h"

#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr char kAnswer[] = "c2s_confirm", kGoOn[] = "c2s_go_on";
constexpr size_t kMostOpenQuestions = 16;

void onAnswer(Player& player, const Value& answer) {
    if (const auto question = player.openQuestions.extract(answer["cb"].toInt64())) {
        question.mapped()(player, answer["p1"].toInt() == 1);
    }
}

void open(Player& player, const char* dialog, const char* answer, const Question& question,
          std::function<void(Player&, bool yes)> answered) {
    static int64_t lastId = 0;
    player.openQuestions[++lastId] = std::move(answered);
    if (player.openQuestions.size() > kMostOpenQuestions) player.openQuestions.erase(player.openQuestions.begin());
    player.script(dialog, Value::table({{"text", question.text},
                                        {"ret_fn", answer},
                                        {"cb", lastId},
                                        {"time", question.seconds},
                                        {"choose", question.yesWhenTimeIsUp ? 1 : 0}}));
}

}  // namespace

void ask(Player& player, const Question& question, std::function<void(Player&, bool yes)> answered) {
    open(player, "Confirm_Ui", kAnswer, question, std::move(answered));
}

void askToGoOn(Player& player, std::string_view result, std::function<void(Player&)> next) {
    open(player, "Confirm_Ui_1", kGoOn, {.text = valueToString(result, "，是否继续？")},
         [next = std::move(next)](Player& asked, bool yes) {
             if (yes) next(asked);
         });
}

void registerQuestions(Server& server) {
    for (const char* answer : {kAnswer, kGoOn}) server.onScript(answer, onAnswer);
}

}  // namespace vuro::server
