#include "server/features/Questions.h"

#include <algorithm>
#include <deque>

#include "base/Clock.h"
#include "config/activities/ActivityConf.h"
#include "server/Goods.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

namespace {

constexpr char kAnswer[] = "c2s_confirm", kGoOn[] = "Confirm_Ui_1";
constexpr double kSecondsToAnswer = 120;  // later it will have been closed unanswered

// The client keeps a tick by the answer's name.
std::string goOnWith(int activityId) { return valueToString("c2s_go_on_", activityId); }

// Between two stages he is free for a moment, and in the next fight once he has answered.
bool isAskedToGoOn(const Player& player) {
    return std::ranges::any_of(player.reports, [now = Clock::monotonic()](const Player::Report& report) {
        return report.fn == kGoOn && now < report.until;
    });
}

struct News {
    std::deque<std::pair<int64_t, Value>> waiting;  // by the reader's character id
};

void tellNews(Server& server) {
    std::erase_if(server.service<News>().waiting, [&server](const auto& news) {
        Player* reader = server.world.find(news.first);
        if (!reader) return true;
        if (!isFree(*reader) || isAskedToGoOn(*reader)) return false;
        reader->report("Confirm_Ui_3", news.second);
        return true;
    });
}

void onAnswer(Player& player, const Value& answer) {
    const auto question = std::ranges::find_if(player.reports, [&](const Player::Report& report) {
        return report.answered && report.data["cb"].toText() == answer["cb"].toText();
    });
    if (question == player.reports.end()) return;
    const auto answered = std::move(question->answered);
    player.reports.erase(question);
    answered(player, answer["p1"].toInt() == 1);
}

void open(Player& player, const char* dialog, const std::string& answer, const Question& question,
          std::function<void(Player&, bool yes)> answered) {
    static int64_t lastId = 0;
    if (!question.about.empty()) withdraw(player, question.about);
    player.report({.fn = dialog,
                   .data = Value::table({{"text", question.text},
                                         {"ret_fn", answer},
                                         {"cb", question.about.empty() ? Value(++lastId) : Value(question.about)},
                                         {"time", question.seconds},
                                         {"choose", question.yesWhenTimeIsUp ? 1 : 0}}),
                   .until = Clock::monotonic() + (question.seconds > 0 ? question.seconds : kSecondsToAnswer),
                   .answered = std::move(answered)});
}

}  // namespace

void ask(Player& player, const Question& question, std::function<void(Player&, bool yes)> answered) {
    open(player, "Confirm_Ui", kAnswer, question, std::move(answered));
}

void withdraw(const Player& player, std::string_view about) {
    std::erase_if(player.reports, [about](const Player::Report& report) { return report.data["cb"] == about; });
    player.script("Confirm_Ui_End", Value::table({{"cb", about}}));
}

void askToSpend(Player& player, int gold, std::string_view forWhat, std::function<void(Player&)> serve) {
    if (refuse(player, objectionTo(player, Goods::coin(g_COINS_COIN, gold)))) return;
    ask(player, {valueToString("是否花费", gold, "元宝", forWhat, "？")},
        [serve = std::move(serve)](Player& asked, bool yes) {
            if (yes) serve(asked);
        });
}

void inform(Player& player, std::string_view text) {
    const Value news = Value::table({{"text", text}, {"btn_b", "确定"}});
    player.server.service<News>().waiting.emplace_back(player.role.charid, news);
    tellNews(player.server);
}

void askToGoOn(Player& player, int activityId, std::string_view result, std::function<void(Player&)> next) {
    open(player, kGoOn, goOnWith(activityId), {.text = valueToString(result, "，是否继续？")},
         [next = std::move(next)](Player& asked, bool yes) {
             if (yes) next(asked);
         });
}

void registerQuestions(Server& server) {
    server.onScript(kAnswer, onAnswer);
    server.ticked.connect([&server] { tellNews(server); });
    for (const ActivityRow& row : ActivityConf::data()) server.onScript(goOnWith(row.id), onAnswer);
}

}  // namespace vuro::server
