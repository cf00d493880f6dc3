#pragma once

#include <deque>
#include <vector>

#include "ui/page/BasePage.h"

namespace vuro {

// What the player's attributes gain and lose by a piece that he puts on floats up, over whatever is open.
class AbilityChangeTips final : public Page<AbilityChangeTips> {
public:
    AbilityChangeTips() : Page("AbilityChangeTips") { setOverlay(); }

    void setAbilityChangeOp();     // a piece is being put on: the next change of the attributes is its doing
    void showAbilityChangeTips();  // the own attributes have changed
    void showSample() override;

    // Such a line, green for a rise and red for a fall. The change is a number or a text such as "-1.5%".
    static Ref<Widget> createLabel(std::string_view name, const Value& change);

private:
    void AfterCreate() override;
    void Reset() override;
    void floatNext();

    std::vector<double> before_;  // in the order of AbilityKeysConf; empty while nothing is being put on
    std::deque<Ref<Widget>> waiting_;
};

}  // namespace vuro
