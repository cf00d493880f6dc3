/*
 * Asks the server whether the personal space has news, and lowers the news flag on clearing.
 */
#include "model/social/GeRenKongJianData.h"

#include "network/NetSend.h"

namespace vuro::GeRenKongJianData {

void askNewKongJianNewsFlag() {
    constexpr int kAskForNews = 1;
    NetSendScript("L_C2S_M_28", Value::table({{"code", kAskForNews}}));
}

void clearData() { newKongJianNewsFlag = false; }

}  // namespace vuro::GeRenKongJianData
