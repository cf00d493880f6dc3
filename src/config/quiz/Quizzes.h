#pragma once

#include <span>
#include <string_view>

#include "config/quiz/Questions.h"

// The quizzes that are asked in words. The client judges the answer.
namespace vuro {

// The team quiz.
namespace ActivityAnswerConf {
std::span<const FlaggedQuestion> data();
const FlaggedQuestion* getDataById(int id);
}  // namespace ActivityAnswerConf

// The couples' quiz.
namespace FuQiQuestionConf {
std::span<const FlaggedQuestion> data();
const FlaggedQuestion* getDataById(int id);
}  // namespace FuQiQuestionConf

// The quiz of the adventure island.
namespace FYMXDQuestionsConf {
std::span<const NumberedQuestion> data();
const NumberedQuestion* getDataById(int id);
}  // namespace FYMXDQuestionsConf

// The festival riddles.
namespace JieRiDaTiConf {
std::span<const NumberedQuestion> data();
const NumberedQuestion* getDataById(int id);
}  // namespace JieRiDaTiConf

// The world quiz: true or false.
namespace SJDTQuestionsConf {

struct Row {
    int id;
    std::string_view desc;
    int rightOption;  // 1: true
};

std::span<const Row> data();
const Row& getDataById(int id);  // the first question for an unknown id

}  // namespace SJDTQuestionsConf

}  // namespace vuro
