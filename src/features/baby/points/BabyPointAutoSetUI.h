#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

// The shares in which the server spends the baby's points by itself.
class BabyPointAutoSetUI final : public BabyPage, public Single<BabyPointAutoSetUI> {
public:
    BabyPointAutoSetUI();

    void setCallBack(std::function<void()> onEnabling) { callback = std::move(onEnabling); }

private:
    void AfterCreate() override;

    int getPetPoint() const { return BabyRules::kPointsPerLevel - BabyRules::sum(baseAttrAdd); }
    void changeAttrPoint(size_t index, int step);
    void updateViewDisplay();
    void sendPoint();

    BabyPoints baseAttrAdd{};
    std::function<void()> callback;
};

}  // namespace vuro
