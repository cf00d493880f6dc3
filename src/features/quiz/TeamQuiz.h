#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

// Where a team stands in the quiz of a dungeon. One member answers each question; the others may propose a letter.
struct TeamQuiz {
    std::vector<int64_t> m_memberList;  // 0 for an empty place
    std::map<int64_t, std::string> m_tipsList;
    std::vector<int> m_questionList;
    int64_t m_answererCharId = 0;
    int m_questionId = 0;
    int64_t m_questionPos = 0;  // from 1
    int m_answerStatus = 0, levelStatus = 0;
    int m_failureNum = 0;
    int64_t m_leftTime = 0;  // when this state came
    std::string m_AnswerValue = "?";

    static TeamQuiz from(const Value& record);

    bool m_answererSelf() const;
    void press(int answer) const;  // 0 for A: answers, or proposes
};

// 0 for "A" or "a" … 3; -1 for all else.
int answerOfLetter(std::string_view letter);

}  // namespace vuro
