#include "features/pay/OrderRequest.h"

#include "base/Clock.h"
#include "core/func/Url.h"
#include "core/func/Values.h"
#include "core/platform/JavaGameInterface.h"
#include "core/platform/SendChannel.h"
#include "core/state/MyInfo.h"
#include "features/login/login_deal.h"
#include "features/login/server_global.h"
#include "features/pay/OrderSerial.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

namespace {

constexpr std::pair<const char*, const char*> kSdkAnswers[] = {
    {"sid", "getPayToken"},
    {"channelUID", "getAccount"},
    {"channelUserName", "getAccountName"},
    {"sdkversion", "getSDKVersion"},
    {"sdkpkgver", "getSDKPackageVersion"},
    {"devicename", "getDeviceName"},
    {"osversion", "getOSVersion"},
    {"imei", "getIMEI"},
    {"sdkUserId", "getSDKUserId"},
    {"sdkUserName", "getSDKUserName"},
    {"extension", "getExternInfo"},
    {"sdkExtension", "getsdkExtension"},
};

const OwnPlayer& me() { return OwnPlayer::getInstance(); }

std::string infoText(Value facts) {
    if (isOtherLogin(g_OtherLogin_fusionIos)) {
        facts.set("game", JavaGameInterface::getIosRHConfig("Quarnel_GameName"));
        return Func::URLEncodeAll(Func::tbToString(facts));
    }
    std::string text;
    for (const auto& [name, value] : facts.fields()) text += valueToString(text.empty() ? "" : "#", name, "=", value);
    return Func::URLEncode(text);
}

std::string customText(const std::string& info, const Value& reply) {
    if (isOtherLogin(g_OtherLogin_Publisher) || isOtherLogin(g_OtherLogin_PublisherB)) return reply["orderid"].toText();
    if (isOtherLogin(g_OtherLogin_fusionAndroid) || isOtherLogin(g_OtherLogin_fusionIos))
        return reply["extension"].toText();
    return info;
}

}  // namespace

PayOrderRequest::PayOrderRequest(PayGoods wanted, double amount)
    : goods(std::move(wanted)),
      amount(amount),
      serial(JavaGameInterface::createOrderSerial()),
      madeAt(int64_t(Clock::wall())) {
    // The info text lists these, in this order.
    fields = Value::table({{"serverid", server_global.selectId},
                           {"zoneid", server_global.selectGroupServer},
                           {"channel", getSendChannelId()},
                           {"charid", MyInfo.charid},
                           {"userid", login_deal::loginUserId},
                           {"username", login_deal::loginUserName},
                           {"orderid", serial},
                           {"amount", amount},
                           {"itemid", goods.itemId},
                           {"level", me().getSelfLevel()}});
    info = infoText(fields);
    fields.set("info", info);
    for (const auto& [field, command] : kSdkAnswers)
        fields.set(field, JavaGameInterface::callJavaGameInterface(command));
    fields.set("itemName", goods.name).set("serverName", server_global.selectName);
    fields.set("roleName", me().name()).set("type", goods.type);
    setSendChannelInfo(fields);
    JavaGameInterface::iosRHAddParams(fields);
}

PayOrderInfo PayOrderRequest::acceptedWith(const Value& reply) const {
    const std::string submitTime = reply["submit_time"].isText() ? reply["submit_time"].toText() : "";
    const auto inGuild = [](const Value& value) { return Guild::GetFactionId() != 0 ? value.toText() : ""; };
    return {.svrOrderId = reply["orderid"].toText(),
            .channelorderid = reply["channelorderid"].toText(),
            .custinfo = customText(info, reply),
            .sendTime = submitTime.empty() ? valueToString(madeAt) : submitTime,
            .accessKey = reply["accessKey"].toText(),
            .sign = reply["sign"].toText(),
            .amount = amount,
            .yuanbao = goods.gold,
            .itemId = goods.itemId,
            .itemType = goods.itemId,
            .itemName = goods.name,
            .itemDesc = goods.description,
            .item_ios_id = goods.productId,
            .channel = getSendChannelId(),
            .accountId = login_deal::loginUserId,
            .accountName = login_deal::loginUserName,
            .serverid = server_global.selectId,
            .zoneId = server_global.selectGroupServer,
            .serverName = server_global.selectName,
            .charId = MyInfo.charid != 0 ? valueToString(MyInfo.charid) : "",
            .name = me().name(),
            .roleName = me().name(),
            .level = me().getSelfLevel(),
            .mygold = me().getSelfGold(),
            .factId = inGuild(Guild::GetFactionId()),
            .factName = inGuild(Guild::GetFacName()),
            .factLv = inGuild(Guild::GetFacLevel())};
}

}  // namespace vuro
