#pragma once

// The handlers of each folder.
namespace vuro {

class Features;
class Value;

void registerGiftMessages(Features& features);
void registerRechargeMessages(Features& features);
void registerOfferMessages(Features& features);
void registerEventMessages(Features& features);
void registerEventButtons(Features& features);

void S315(const Value& data);  // the state of the red-packet event, which a tester may set from the chat

}  // namespace vuro
