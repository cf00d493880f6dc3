#pragma once

#include <string>

#include "features/pay/PayOrderInfo.h"

// What takes the place of a store on a desktop without a channel SDK. No money is spent: its receipt merely names the
// order, and only the local server honours it. It answers through the bridge, like a real store.
namespace vuro::DesktopStore {

bool standsIn();
bool isAsking();  // "pay or cancel"

void showPay(const PayOrderInfo& order);

// A paid transaction is kept on disk until it is confirmed; restorepay() hands in those of the present account again.
void payconfirm(const std::string& transaction);
void restorepay();

}  // namespace vuro::DesktopStore
