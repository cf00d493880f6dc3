#pragma once

#include <string>

// What the store says about a payment. A store that issues receipts keeps each transaction until the pay server has
// accepted its receipt, and hands it in again when it is asked to restore.
namespace vuro::JavaGameInterface {

namespace StoreCode {
enum : int { kFailed = 104, kBegun = 200, kPaid = 301 };
}

inline bool bRestore = false;  // asked in this run

// The code, and for kPaid the product id, the transaction id and the receipt, with commas between them.
void nativePayCallback(const std::string& text);

void tryRestorePay(bool force);

}  // namespace vuro::JavaGameInterface
