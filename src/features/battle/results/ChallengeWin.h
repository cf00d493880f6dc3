#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The verdict of a won fight, with what it brought.
class ChallengeWin final : public Page<ChallengeWin> {
public:
    ChallengeWin();

    void initData(int battleType, const Value& result);
    void updateMyBattleArrayInfo(const Value& lineUp);  // the ids or oids of pets and generals
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;
    void Reset() override { result_ = {}, lineUp_.clear(); }
    void redraw();

    int battleType_ = 0;
    Value result_;
    std::vector<int64_t> lineUp_;
};

}  // namespace vuro
