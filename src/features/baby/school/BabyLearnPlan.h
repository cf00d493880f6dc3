#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

class TableViewWrap;

// The running lesson and those that wait, on the learning tab of the baby window.
class BabyLearnPlan final : public BabyTabPage, public Single<BabyLearnPlan> {
public:
    BabyLearnPlan();

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void SetData();
    void InitPanel();
    void showAddCell(const Widget& cell);
    void showManuals();
    void showSubjects();
    void SetSelectIndex(int subject);
    void createInfoListUnit(const Widget& row, int level);

    int mSelId = g_BABY_BEGINKEID;
    bool mAddFlag = false;  // lessons can be tapped into the plan
    TableViewWrap* infoListView = nullptr;
};

}  // namespace vuro
