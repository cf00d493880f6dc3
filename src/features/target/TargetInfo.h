#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Another player's details. Give them first, then show it.
class TargetInfo final : public Page<TargetInfo> {
public:
    TargetInfo();

    void setData(const Value& details);
    void showSample() override;

private:
    void AfterCreate() override { draw(); }
    void Reset() override { details_ = {}; }
    void draw();

    Value details_;
};

}  // namespace vuro
