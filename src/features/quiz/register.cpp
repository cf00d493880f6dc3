/*
 * Connects both quizzes to the server's scripts and the list of windows. Replies for the picture
 * quiz go into QuizEvent, which signals its window, while the team quiz's record goes straight to
 * its window.
 */
#include "core/Features.h"
#include "features/quiz/ActivityQuestionUI.h"
#include "features/quiz/AnswerUI.h"
#include "features/quiz/QuizEvent.h"
#include "model/activities/Activities.h"

namespace vuro {

void registerQuizzes(Features& features) {
    features.window<AnswerUI>("AnswerUI");
    features.script("s2c_getQuestions", [](const Value& data) {
        // Anything but a table leaves the held state as it was.
        if (data.isTable()) QuizEvent::setData(QuizEvent::State::from(data));
    });
    features.script("s2c_getQuestionReward", [](const Value&) { QuizEvent::setGiftTaken(); });
    features.reset(ResetStage::Models, QuizEvent::forget);
    Activities::events().runEnded.connect([](int id) {
        if (id == Activities::qiYuanId) QuizEvent::forget();
    });

    features.window<ActivityQuestionUI>("ActivityQuestionUI");
    features.script("CHH_S2C_1", [](const Value& data) { ActivityQuestionUI::getInstance().updateQuestion(data); });
}

}  // namespace vuro
