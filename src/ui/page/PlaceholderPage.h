#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Stands for a window that servers and links may ask for, but that the client doesn't offer.
class PlaceholderPage final : public BasePage {
public:
    explicit PlaceholderPage(std::string name);

private:
    void AfterCreate() override;
};

}  // namespace vuro
