// Flowers, a couple's gifts and wishes.

#include "core/Features.h"
#include "features/relay/ScreenEffect.h"
#include "ui/page/OpenBy.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr int kChoosesGift = 2;

void onGiftChoice(const Value& data) {
    if (data["1"].toInt() == kChoosesGift) openBy("FuQiSelGiftUI", "showUI", data);
}

void onWish(const Value& wish) {
    const bool own = wish["30"].maybeInt64() == ObjectManager::myCharid();
    own ? openBy("LookWishUI", "showUI", wish) : openBy("SendWishUI", "showUI", wish);
}

}  // namespace

void registerFestivalMessages(Features& features) {
    features.script("s2c_qrj_flower", ShowScreenEffect);
    features.script("ShowScreenEffect", ShowScreenEffect);
    features.script("MT_S2C_3", onGiftChoice);
    features.script("CSD_S2C_2", onWish);
}

}  // namespace vuro
