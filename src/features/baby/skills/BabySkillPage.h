#pragma once

#include "ui/page/BaseSubPage.h"

namespace vuro {

// One kind of the baby's skills. It follows the baby and the bag, also while another kind is in front.
class BabySkillPage : public BaseSubPage {
protected:
    BabySkillPage(std::string className, std::string helpKey);

    virtual void prepare() = 0;  // once for each tree, before the first drawing
    virtual void updateUI() = 0;

    void action(std::string name, std::function<void()> handler);  // a button with the click sound
    static bool checkBabyLevel();                                  // else a notice

private:
    void AfterCreate() final;
};

}  // namespace vuro
