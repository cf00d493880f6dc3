// The window and the hub's page that take a gift code.
#include "features/gifts/codes/ExchangeCodeUI.h"
#include "features/rewards/HubPage.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

// Pasted codes bring line ends and tabs along, also spelt out.
std::string cleaned(std::string code) {
    for (const std::string_view litter : {"\\n", "\n", "\\r", "\r", "\\t", "\t"}) {
        for (size_t at = 0; (at = code.find(litter, at)) != code.npos;) code.erase(at, litter.size());
    }
    return code;
}

bool redeem(const Widget& input, std::string_view emptyNotice) {
    if (input.text().empty()) return tell(emptyNotice), false;
    NetSendScript("LR_Redeem", Value::table({{"p1", cleaned(input.text())}}));
    return true;
}

class LbmdhRewardUI final : public HubPage {
public:
    LbmdhRewardUI() : HubPage("LbmdhRewardUI") {}

private:
    void AfterCreate() override {
        button("duiHuanBtn", [this] { redeem(get("inputTxt"), "请输入新手卡号或者礼包代码"); });
    }
    void refresh() override {}
};

}  // namespace

ExchangeCodeUI::ExchangeCodeUI() : Page("ExchangeCodeUI") {
    button("dhBtn", [this] {
        if (redeem(get("input"), "请输入激活码")) Close();
    });
}

void addGiftCodePage() { HubPage::add<LbmdhRewardUI>(RewardType::lbmdhIndex); }

}  // namespace vuro
