#pragma once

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
    void AfterCreate() override { search(); }
    void BeforeClose() override;

    void search();
    void list(std::vector<Candidate> candidates);

    int callType_ = factionType;
    std::vector<Candidate> playerListData_;
};

}  // namespace vuro
