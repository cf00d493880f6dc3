#pragma once

#include <vector>

#include "base/Signal.h"
#include "base/Value.h"
#include "config/quiz/AnswerConf.h"

// The picture quiz. The server chooses the questions; the client judges the answers and reports its verdicts.
namespace vuro::QuizEvent {

struct State {
    std::vector<int> ids;
    int right = 0, wrong = 0, help = 0;
    bool reward = false;  // the gift is taken

    static State from(const Value& record);

    int answered() const { return right + wrong; }
    const AnswerConf::Row* question() const;  // null when all are answered
    bool hasGiftWaiting() const;
};

inline Signal<> replaced;  // by the server's word, or by nothing
inline Signal<> giftTaken;

const State* data();  // null until the server has told it

void c2s_getQuestions();
void answer(bool right);
void useHelp();
void c2s_getQuestionReward();

void setData(State state);
void setGiftTaken();
void forget();

}  // namespace vuro::QuizEvent
