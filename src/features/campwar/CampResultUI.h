#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The outcome of one battle. It closes by itself, and after a win the player queues again.
class CampResultUI final : public Page<CampResultUI> {
public:
    CampResultUI();

    void initData(const Value& record);  // for the next Show
    void showSample() override;

private:
    struct Result {
        int status = 0;
        std::string name, foeName, score, streak, money, gold;
        int head = 0, foeHead = 0;
    };

    void AfterCreate() override;
    void Reset() override { resultData.reset(); }
    void draw(const Result& shown);
    void goOn();

    std::optional<Result> resultData;
    int result = 0;
};

}  // namespace vuro
