#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// One of the numbered help texts, of the guild or of any other feature.
class FactionDesc final : public Page<FactionDesc> {
public:
    FactionDesc() : Page("FactionDesc") { setOverlay(); }

    void initData(int id);  // opens it if need be
    void showSample() override { initData(68); }

private:
    void AfterCreate() override { AddMask(false, 0); }
};

}  // namespace vuro
