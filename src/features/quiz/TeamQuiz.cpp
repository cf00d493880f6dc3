/*
 * Turns the server's record of the team quiz into a TeamQuiz and sends a member's letter back.
 * from() builds a whole new state each time, and press() uses that state to decide between an
 * answer and a proposal.
 */
#include "features/quiz/TeamQuiz.h"

#include "config/quiz/Quizzes.h"
#include "core/constants/Activities.h"
#include "core/func/Times.h"
#include "core/state/MyInfo.h"
#include "network/NetSend.h"

namespace vuro {

namespace {

// The record's positions start at 0, but its lists are read from 1: 2 becomes 3. A missing
// position gives 0.
int64_t countedFromOne(const Value& position) {
    const std::optional<int> fromZero = position.maybeInt();
    return fromZero ? int64_t{*fromZero} + 1 : 0;
}

}  // namespace

TeamQuiz TeamQuiz::from(const Value& record) {
    TeamQuiz quiz;
    for (const Value& id : record[KEY_MemberList].items()) quiz.m_memberList.push_back(id.toInt64());
    for (const Value& id : record[KEY_QuestionList].items()) quiz.m_questionList.push_back(id.toInt());
    for (const auto& [id, letter] : record[KEY_TipsList].entries()) {
        if (letter.isText()) quiz.m_tipsList[id.toInt64()] = letter.toText();
    }
    quiz.m_answererCharId = record[KEY_MemberList][countedFromOne(record[KEY_AnswererPos])].toInt64();
    quiz.m_questionPos = countedFromOne(record[KEY_QuestionPos]);
    quiz.m_questionId = record[KEY_QuestionId].toInt();
    if (quiz.m_questionId == 0) quiz.m_questionId = record[KEY_QuestionList][quiz.m_questionPos].toInt();
    quiz.m_answerStatus = record[KEY_QuestionStatus].toInt();
    quiz.levelStatus = record[KEY_LevelStatus].toInt();
    quiz.m_failureNum = record[KEY_FailureNumber].toInt();
    quiz.m_AnswerValue = record[KEY_AnswerValue].toText();

    constexpr double kLongestTime = 1e9;
    const double left =
        record[KEY_BeginTime].toNumber() + record[KEY_AnswerTime].toNumber() - double(Func::getCurServerTime());
    // Begun at 1000 with 20 to answer, at 1005 there are 15 left, stored as 16. The added 1 keeps
    // 0 for time that has run out, and the cap keeps the cast in range.
    quiz.m_leftTime = left > 0 ? static_cast<int64_t>(std::min(left, kLongestTime)) + 1 : 0;
    return quiz;
}

// Without the test for 0, an unset answerer would match an unset own id.
bool TeamQuiz::m_answererSelf() const { return m_answererCharId != 0 && m_answererCharId == MyInfo.charid; }

void TeamQuiz::press(int answer) const {
    if (m_answerStatus != QuestionStatus_Wait) return;
    const std::string letter(1, static_cast<char>('A' + answer));
    if (!m_answererSelf()) return NetSendScript("CHH_C2S_3", Value::table({{"p1", letter}}));
    const FlaggedQuestion* question = ActivityAnswerConf::getDataById(m_questionId);
    // A question that isn't in the table counts as wrong.
    const bool right = question && question->answer.at(answer).right;
    NetSendScript("CHH_C2S_2", Value::table({{"p1", right ? 1 : 0}, {"p2", letter}}));
}

int answerOfLetter(std::string_view letter) {
    // "b" is found at 5, and 5 % 4 gives 1. The length test matters, as find() would also match ""
    // or "AB" at 0.
    const size_t found = letter.size() == 1 ? std::string_view("ABCDabcd").find(letter) : letter.npos;
    return found == letter.npos ? -1 : static_cast<int>(found % 4);
}

}  // namespace vuro
