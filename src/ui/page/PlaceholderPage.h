#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Stands for a window that servers and links may ask for, but that the client doesn't offer.
class PlaceholderPage final : public BasePage {
public:
    explicit PlaceholderPage(std::string name) : BasePage(std::move(name)) { setLayout("PlaceholderPage"); }
};

}  // namespace vuro
