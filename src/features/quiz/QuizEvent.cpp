/*
 * Holds the picture quiz's state and sends its requests and verdicts to the server. answer() and
 * useHelp() raise the counts here at once and give no signal, while setData(), setGiftTaken() and
 * forget() signal the window to redraw.
 */
#include "features/quiz/QuizEvent.h"

#include <algorithm>
#include <optional>

#include "config/quiz/QuizEventRules.h"
#include "network/NetSend.h"

namespace vuro::QuizEvent {

namespace {

constexpr int kMostCounted = 10'000;

std::optional<State> held;

int readCount(const Value& field) { return std::clamp(field.toInt(), 0, kMostCounted); }

}  // namespace

State State::from(const Value& record) {
    State state{.right = readCount(record["right"]),
                .wrong = readCount(record["wrong"]),
                .help = readCount(record["help"]),
                .reward = record["reward"].toInt() != 0};
    for (const Value& id : record["ids"].items()) state.ids.push_back(id.toInt());
    return state;
}

const AnswerConf::Row* State::question() const {
    // The number of answers is also the index of the next question. Null means finished, so an id
    // without a row falls back to row 1 instead.
    if (answered() >= std::ssize(ids)) return nullptr;
    const AnswerConf::Row* row = AnswerConf::getDataById(ids[answered()]);
    return row ? row : AnswerConf::getDataById(1);
}

bool State::hasGiftWaiting() const { return !reward && right >= QuizEventRules::kRightForGift; }

const State* data() { return held ? &*held : nullptr; }

void c2s_getQuestions() { NetSendScript("c2s_getQuestions"); }

void answer(bool right) {
    if (!held || !held->question()) return;
    // Sent before the count goes up, so the first answer carries idx 0.
    NetSendScript("c2s_answerQuestion", Value::table({{"idx", held->answered()}, {"answer", right ? 1 : 0}}));
    ++(right ? held->right : held->wrong);
}

void useHelp() {
    if (!held) return;
    ++held->help;
    NetSendScript("c2s_helpQuestion");
}

void c2s_getQuestionReward() { NetSendScript("c2s_getQuestionReward"); }

void setData(State state) {
    // A reply that is behind the answers counted here, say 4 against 5 for the same ids, would
    // undo a verdict.
    const bool isLate = held && held->ids == state.ids && held->answered() > state.answered();
    if (isLate) return;
    held = std::move(state);
    replaced();
}

void setGiftTaken() {
    if (!held) return;
    held->reward = true;
    giftTaken();
}

void forget() {
    held.reset();
    replaced();
}

}  // namespace vuro::QuizEvent
