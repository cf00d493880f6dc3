#pragma once

#include <functional>

#include "config/tasks/MissionEntryConf.h"
#include "engine/widget/Widget.h"

namespace vuro {

// One stage: what it costs and gives, who won it first, and the buttons that fight and sweep it.
class StagePanel final : public Widget {
public:
    // Covers the host. Null for an unknown mission.
    static StagePanel* over(Node& host, int mission, std::function<void()> onClose);

    void showSweepResult(const Value& result);
    void setShouShaInfo(const Value& firstKills);
    void showShouShaPlayerInfo(const Value& firstKill);

    int missionIndex = 0;

private:
    Widget& part(std::string_view name) const { return *find<Widget>(name); }
    Node& addPopUp(std::string_view layout);
    void updateViewByServer();
    void fight();
    void sweep(int times);
    void offerMoreTimes();

    const MissionRow* row_ = nullptr;
};

}  // namespace vuro
