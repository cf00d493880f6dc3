#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Asks for a gift code. The server judges it, and answers with a notice.
class ExchangeCodeUI final : public Page<ExchangeCodeUI> {
public:
    ExchangeCodeUI();
};

}  // namespace vuro
