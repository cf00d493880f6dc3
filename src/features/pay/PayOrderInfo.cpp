#include "features/pay/PayOrderInfo.h"

#include "core/Settings.h"
#include "engine/platform/Platform.h"

namespace vuro {

std::vector<Value> PayOrderInfo::showPayFields() const {
    const std::string callbackUrl = settings().g_GamePayUrl + channel;
    std::vector<Value> fields{amount,         charId,    name,     level,      custinfo, callbackUrl, svrOrderId,
                              mygold,         serverid,  factName, itemId,     itemName, itemType,    itemDesc,
                              channelorderid, accessKey, yuanbao,  serverName, sendTime, sign,        vip,
                              item_ios_id};
    if (!Platform::isAndroid()) fields.insert(fields.begin(), {item_ios_id, svrOrderId});
    return fields;
}

}  // namespace vuro
