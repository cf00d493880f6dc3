#include "engine/widget/ImageView.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/events/LoginEvents.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/rewards/parts/EventText.h"
#include "features/rewards/parts/RewardCells.h"
#include "network/NetSend.h"

namespace vuro {

namespace {

constexpr size_t kMostItems = 6;

class LoginEventPage final : public HubPage {
public:
    LoginEventPage() : HubPage("XsdlReward") {}

private:
    bool hasData() const override { return LoginEvents::find(dataId()) != nullptr; }
    void refresh() override { setXsdlData(*LoginEvents::find(dataId())); }

    void setXsdlData(const LoginEvent& event) const {
        get<ImageView>("npcShapeImg").load(valueToString("newui/npcShape/npc_", event.npcPicture, ".png"));
        showEventText(get("descPanel"), event.description, 5);
        RewardItems items = event.items;
        items.resize(std::min(items.size(), kMostItems));
        showRewardStrip(get("itemPanel"), items, StripAlign::Centre);
        setText("lqTxt", event.state == ClaimState::Claimed ? "已领取" : "领 取");
        showClaimButton(get("lqBtn"), nullptr, event.state, [id = event.id] {
            NetSendScript("CLA_C2S_MSG_1", Value::table({{"p1", id}}));
        });
    }
};

}  // namespace

void addLoginEventPage() { HubPage::add<LoginEventPage>(RewardType::xsdlIndex); }

}  // namespace vuro
