#pragma once

#include <vector>

#include "features/login/windows/LoginPage.h"

namespace vuro {

class ChuangRole;

// Job, sex and name of a new role. The jobs stand on a ring that turns.
class CreateRole final : public LoginPage, public Single<CreateRole> {
public:
    CreateRole();

    void SetData(int defaultJob, int defaultSex);  // before Show
    void WaitGameClose();
    void setStartBtnEnabeled(bool on);

private:
    void fill() override;
    void onEnterKey() override;
    EditBox* fieldToFill() override;
    void Reset() override;
    void BeforeClose() override;

    void pinBackButton();
    void addJobButtons();
    void turnBy(int steps);
    void turnTo(int place);
    void placeItems(float turn);
    void dress(int place);
    void chooseSex(int sex);
    void describeChoice();
    int chosenPlace() const;

    std::vector<ChuangRole*> items_;
    int turn_ = 0;         // in places; goes on counting round the ring
    float shownTurn_ = 0;  // follows it
    int sex_ = 0;
};

}  // namespace vuro
