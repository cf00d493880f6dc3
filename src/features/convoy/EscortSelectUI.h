#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The three grades of cargo; choosing one starts the escort.
class EscortSelectUI final : public Page<EscortSelectUI> {
public:
    EscortSelectUI() : Page("EscortSelectUI") {}

private:
    void AfterCreate() override;
    void drawGrade(int quality);
    void showEscortUI();
};

}  // namespace vuro
