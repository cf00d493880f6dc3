#include "core/Features.h"
#include "core/platform/JavaGameInterface.h"
#include "features/pay/DesktopStore.h"
#include "features/pay/DesktopStoreUI.h"
#include "features/pay/PayOrders.h"
#include "features/pay/PayResults.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

void registerPay(Features& features) {
    using namespace JavaGameInterface;
    features.window<DesktopStoreUI>("DesktopStoreUI");
    onCallback("nativePayCallback", nativePayCallback);
    onCallback("nativePayGetCheckUrl", [](const std::string&) { nativePayGetCheckUrl(); });
    OwnPlayer::getInstance().enteredWorld.connect(DesktopStore::restorepay);
    features.reset(ResetStage::Notices, cancelOrderRequest);
}

}  // namespace vuro
