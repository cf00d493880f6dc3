#pragma once

#include "model/baby/BabyData.h"
#include "ui/page/BasePage.h"

namespace vuro {

// A window about the baby companion.
class BabyPage : public BasePage {
public:
    void showSample() override;

protected:
    explicit BabyPage(std::string className) : BasePage(std::move(className)) {}

    void watchBaby(std::function<void()> redraw);
    void watchBag(std::function<void()> redraw);
    void helpButton(std::string name, int textId);
    void helpButton(std::string name, std::string textKey);
};

// Each tab of the baby window is a page of its own, laid onto the same frame.
class BabyTabPage : public BabyPage {
protected:
    explicit BabyTabPage(const std::string& className);

    void AddTabListener(int ownTab);
    void giveWayTo(BasePage& other);
};

}  // namespace vuro
