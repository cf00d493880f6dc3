#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// A bubble of markup, which the next touch closes: Show, then InitData.
class TipsUI final : public Page<TipsUI> {
public:
    TipsUI() : Page("TipsUI") { setOverlay(); }

    // The height follows the text, but is at least the one given. `x` and `y` shift it from the middle of the window.
    void InitData(std::string_view text, float width, std::optional<float> height = {}, float x = 0, float y = 0);
    void showSample() override;

private:
    void AfterCreate() override { AddMask(true, 0); }
};

}  // namespace vuro
