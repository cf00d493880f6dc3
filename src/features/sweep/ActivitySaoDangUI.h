#pragma once

#include "features/sweep/Sweep.h"
#include "ui/list/TableViewWrap.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The list of what can be swept. The server's progress opens it.
class ActivitySaoDangUI final : public Page<ActivitySaoDangUI> {
public:
    ActivitySaoDangUI();

    void showUIByData(const Value& progress);
    void showSample() override;

private:
    void AfterCreate() override;

    void drawList();
    void drawRow(Node& row, const Sweep::Entry& entry);
    bool isTicked(int sid) const;
    void setTicked(int sid, bool ticked);
    void toggle(int sid);
    void yjwcBtn();

    std::vector<Sweep::Entry> entries_;
    Weak<TableViewWrap> list_;
};

}  // namespace vuro
