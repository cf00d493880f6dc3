#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The question before something is given up for good. The action runs once, and only on "yes". All kinds look alike.
class SummonBeastConfirmUI final : public Page<SummonBeastConfirmUI> {
public:
    using Callback = std::function<void()>;

    SummonBeastConfirmUI();

    void showByItem(int64_t oid, std::string_view kind, Callback action);  // a precious item that is to be handed in
    void showByResolveEquip(std::string_view question, std::string_view kind, Callback action);  // in markup
    void showByFaction(std::string_view guildName, std::string_view kind, Callback action);  // the name must be typed

    void showSample() override { showByFaction("云溪", "faction", {}); }

private:
    void BeforeClose() override { action_ = nullptr, nameToType_.reset(); }
    bool ask(std::string_view question, Callback action);
    void confirm();

    Callback action_;
    std::optional<std::string> nameToType_;
};

}  // namespace vuro
