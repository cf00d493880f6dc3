#pragma once

#include "ui/list/EntryList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Who has asked to be a friend, and a way to ask someone by his number.
class FriendsAdd final : public Page<FriendsAdd> {
public:
    FriendsAdd();
    void showSample() override;

private:
    void AfterCreate() override;
    void upDateAddFriend();
    void askByNumber();

    Weak<EntryList> list_;
};

}  // namespace vuro
