#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The rules of the guild war, in three pictures.
class FactionFightGuide final : public Page<FactionFightGuide> {
public:
    FactionFightGuide();

private:
    void AfterCreate() override;
    void showPage(int page);

    int page_ = 1;
};

// Offers that guide when the war begins.
class FactionFightWarm final : public Page<FactionFightWarm> {
public:
    FactionFightWarm();

private:
    void answer(bool wantsGuide);
};

}  // namespace vuro
