#pragma once

#include "config/quiz/AnswerConf.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The picture quiz: each question is answered in up to three steps, by pointing at figures.
class AnswerUI final : public Page<AnswerUI> {
public:
    AnswerUI();

    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void startOver();
    void startCountdown();
    void showCurQuestionInfo();
    void showMoneyAndExp();
    void showOptionUnit();
    void showHelp();
    void showGift();
    Widget& addUnit(std::string_view panel, std::string_view pattern, size_t place, size_t count) const;

    void pick(size_t place);
    void checkYesOrNo(bool right);
    void helpBtn();
    void getBtn();

    SmallList<AnswerConf::Stage, 3> steps_;  // of the question that is shown
    size_t step_ = 0;
};

}  // namespace vuro
