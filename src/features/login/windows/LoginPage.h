#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class EditBox;

// A page on the road into the game: it stands before the landscape and may wait for an answer.
class LoginPage : public BasePage {
public:
    void showWait(std::string_view text);  // while it is waiting, only the text changes
    void removeWait();
    bool isWaiting() const { return waitEnterGame != nullptr; }

protected:
    explicit LoginPage(std::string className) : BasePage(std::move(className)) {}

    virtual void fill() = 0;      // the tree stands
    virtual void onEnterKey() {}  // while no page or dialog is above it and it isn't waiting
    virtual EditBox* fieldToFill() { return nullptr; }
    // On the desktop one types at once after a refusal, in place of what was refused; a phone's keyboard would cover
    // the form.
    void openField();

private:
    void AfterCreate() final;
    bool isCovered() const;

    Weak<class WaitEnterGame> waitEnterGame;
};

}  // namespace vuro
