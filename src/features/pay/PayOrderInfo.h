#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

// An order that the pay server has accepted.
struct PayOrderInfo {
    enum Status { Open, ReceiptSent };

    std::string svrOrderId, channelorderid, custinfo, sendTime;
    std::string accessKey, sign;  // secrets
    Status paystatus = Open;

    double amount = 0;  // yuan
    int64_t yuanbao = 0;
    int64_t itemId = 0, itemType = 0;  // both the goods id
    std::string itemName, itemDesc, item_ios_id;

    std::string channel, accountId, accountName;
    int serverid = 0, zoneId = 0;
    std::string serverName;
    std::string charId, name, roleName;
    int level = 0, vip = 0;
    int64_t mygold = 0;
    std::string factId, factName, factLv;

    std::vector<Value> showPayFields() const;
};

// Orders outlast a relogin: their receipts may come at any time.
namespace JavaGameInterface {

inline std::map<std::string, PayOrderInfo> allOrderInfo;  // by the server's order id
inline std::vector<std::string> sendOrderList;            // those handed to the store, oldest first

}  // namespace JavaGameInterface

}  // namespace vuro
