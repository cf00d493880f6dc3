#pragma once

#include "ui/list/TableViewWrap.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Picks the member of the guild or team whom the next line is to name.
class CallPlayerUI final : public Page<CallPlayerUI> {
public:
    enum CallType { factionType, teamType };

    struct Candidate {
        int64_t id = 0;
        std::string name;
        int level = 0, job = 0, hd = 0;
    };

    CallPlayerUI();

    void showUIByType(int type);
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void searchAnew();
    void search();
    void list(std::vector<Candidate> candidates);
    void fill(Widget& cell, int index);

    int callType_ = factionType;
    std::vector<Candidate> playerListData_;
    Weak<TableViewWrap> list_;
};

}  // namespace vuro
