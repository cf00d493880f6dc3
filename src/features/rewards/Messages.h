#pragma once

// The handlers of each folder.
namespace vuro {

class Features;

void registerGiftMessages(Features& features);
void registerRechargeMessages(Features& features);
void registerOfferMessages(Features& features);
void registerEventMessages(Features& features);
void registerEventButtons(Features& features);

}  // namespace vuro
