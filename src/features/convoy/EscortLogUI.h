#pragma once

#include "features/convoy/Convoy.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What has happened to the own cart, with a replay of each fight.
class EscortLogUI final : public Page<EscortLogUI> {
public:
    EscortLogUI();

    void initLogData(std::vector<ConvoyLogEntry> log) { log_ = std::move(log); }  // for the next Show
    int getLogListCount() const { return int(log_.size()); }
    void showSample() override;

    static std::string secToChinese2(int64_t time);
    static std::string secToChinese(int64_t seconds);  // in its largest whole unit

private:
    void AfterCreate() override;
    void setLogList();
    void Reset() override { log_.clear(); }

    std::vector<ConvoyLogEntry> log_;
};

}  // namespace vuro
