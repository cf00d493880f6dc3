#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The card of a baby companion that somebody has shown.
class BabyInfoUI final : public Page<BabyInfoUI> {
public:
    BabyInfoUI() : Page("BabyInfoUI") {}

    void setData(const Value& baby);  // opens it
    void showSample() override;
};

}  // namespace vuro
