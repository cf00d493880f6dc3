#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// A band along the lower edge with one spoken line. The NPC stands at its left and the player at its right; whoever
// isn't speaking steps back.
class TalkPage : public BasePage {
protected:
    explicit TalkPage(std::string className);

    void AfterCreate() override;
    virtual void onTap() = 0;  // anywhere but on a button

    void showNpcLine(std::string_view text, std::string_view name, int body);
    void showOwnLine(std::string_view text);

private:
    void showLine(std::string_view text, std::string_view name, bool own);

    int npcBody_ = 0;
};

}  // namespace vuro
