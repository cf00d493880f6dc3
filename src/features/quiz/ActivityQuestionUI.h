#pragma once

#include "features/quiz/TeamQuiz.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The team quiz. The server's states open and close it; the player can't.
class ActivityQuestionUI final : public Page<ActivityQuestionUI> {
public:
    ActivityQuestionUI();

    void updateQuestion(const Value& state);
    void showSample() override;

private:
    void AfterCreate() override;
    void drawMember(int place);
    void drawQuestion();
    void drawTimer();

    TeamQuiz quiz_;
};

}  // namespace vuro
