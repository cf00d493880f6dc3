#pragma once

#include "model/rewards/RewardHub.h"
#include "ui/page/BasePage.h"

namespace vuro {

class Button;
class HubPage;
class TableViewWrap;

// The reward hub: the entries of one tab, and the page of the selected one.
class RewardUI final : public Page<RewardUI> {
public:
    RewardUI();

    void showRewardByType(int type, int64_t dataId);  // 0: any of that type
    std::optional<Node::Tag> getTagById(int type) const;
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void createBtnListView();
    void createBtnListUnit(Widget& cell, const HubEntry& entry);
    void setBtnListView();
    void updateSelectTab();
    void updateTabRedCircle();
    void scrollToSelection();

    void switchTab(int tab);
    void onListPanelSelected(HubKey key);
    void setSelectBtnIndex(HubKey key);
    void updateShownPage();
    void showPage(HubKey key);

    std::optional<HubKey> wanted_;  // by the next opening
    std::vector<HubEntry> listed_;
    Weak<TableViewWrap> btnListView;
    HubPage* page_ = nullptr;
};

}  // namespace vuro
