#pragma once

#include <optional>
#include <set>

#include "ui/page/BasePage.h"

namespace vuro {

// The mines on their mountain, with their common level.
class MiningInfoUI final : public Page<MiningInfoUI> {
public:
    MiningInfoUI();

    void showSample() override;

private:
    void AfterCreate() override;

    void updateMineData();
    void drawHeader();
    void onUpdateMineText();
    void enableButtons();
    void setMineBtnInfo(int index);
    void showDigging(int index, bool digging);
    void onTouchMineBtn(int index);
    void btnAllStart();

    Widget& part(std::string_view name, int index) const { return get(valueToString(name, index)); }

    std::set<std::pair<int, int64_t>> endsAskedAbout_;  // index and end time
    std::optional<int64_t> allStartTime;                // monotonic seconds
};

}  // namespace vuro
