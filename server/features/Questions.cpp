#include "server/features/Questions.h"

#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr char kAnswer[] = "c2s_confirm";
constexpr size_t kMostOpenQuestions = 16;

void onAnswer(Player& player, const Value& answer) {
    if (const auto question = player.openQuestions.extract(answer["cb"].toInt64())) {
        question.mapped()(player, answer["p1"].toInt() == 1);
    }
}

}  // namespace

void ask(Player& player, const Question& question, std::function<void(Player&, bool yes)> answered) {
    static int64_t lastId = 0;
    player.openQuestions[++lastId] = std::move(answered);
    if (player.openQuestions.size() > kMostOpenQuestions) player.openQuestions.erase(player.openQuestions.begin());
    player.script("Confirm_Ui", Value::table({{"text", question.text},
                                              {"ret_fn", kAnswer},
                                              {"cb", lastId},
                                              {"time", question.seconds},
                                              {"choose", question.yesWhenTimeIsUp ? 1 : 0}}));
}

void registerQuestions(Server& server) { server.onScript(kAnswer, onAnswer); }

}  // namespace vuro::server
