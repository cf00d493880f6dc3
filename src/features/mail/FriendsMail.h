#pragma once

#include "ui/list/EntryList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The mail tab of the social window.
class FriendsMail final : public Page<FriendsMail> {
public:
    FriendsMail();
    void showSample() override;

private:
    void AfterCreate() override;
    void updateMailDetail();
    void open(int64_t id);

    Weak<EntryList> list_;
    std::optional<int64_t> awaited_;  // the mail that opens when its body has come
};

}  // namespace vuro
