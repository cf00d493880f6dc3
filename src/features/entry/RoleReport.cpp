#include "features/entry/RoleReport.h"

#include "core/Channel.h"
#include "core/constants/Player.h"
#include "core/func/Url.h"
#include "core/func/Values.h"
#include "core/platform/JavaGameInterface.h"
#include "features/login/login_deal.h"
#include "features/login/server_global.h"
#include "features/pay/PayResults.h"
#include "model/guild/Guild.h"
#include "model/social/FriendData.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr int kUnknown = 2;  // of the job's name

bool initIOS = false;  // in this run

std::string friendList() {
    Value friends = Value::list();
    for (const auto& [charId, record] : FriendData::getInstance().listData) {
        friends.append(Value::table({{"charId", charId}, {"FriendDegree", record.fd}, {"FriendType", record.ft}}));
    }
    return friends.empty() ? "" : Func::URLEncodeAll(Func::infoToJsonStr(friends).value_or(""));
}

}  // namespace

std::vector<Value> roleReport(const Value& record) {
    const ZoneRecord* const zone = server_global.getZoneInfo(server_global.selectGroupServer);
    const int job = ObjectManager::getSelfObject() ? ObjectManager::myJob() : 0;
    const std::string_view jobName = job < std::ssize(g_ROLE_JOB_NAME_DATA) ? g_ROLE_JOB_NAME_DATA[job] : "";
    return {valueToString(ObjectManager::myCharid()),
            ObjectManager::myName(),
            ObjectManager::myLevel(),
            server_global.selectId,
            server_global.selectName,
            valueToString(server_global.selectGroupServer),
            zone ? zone->name : "",
            Guild::GetFactionId(),
            Guild::GetFacName(),
            Guild::GetFacLevel(),
            record["1"].toText(),
            ObjectManager::getMyDegree(),
            login_deal::create_time.value_or(""),
            record["2"].toText(),
            valueToString(ObjectManager::myGold()),
            "0",
            job,
            jobName,
            jobName.empty() ? kUnknown : 1,
            Guild::GetMyPost(),
            Guild::GetMyPostName(),
            friendList()};
}

void S47(const Value& record) {
    using namespace JavaGameInterface;
    const std::vector<Value> values = roleReport(record);
    if (!std::exchange(bSumitInfo, true)) {
        const Value role = Value::table({{"roleId", values[0]},
                                         {"roleName", values[1]},
                                         {"roleLevel", values[2]},
                                         {"zoneId", values[3]},
                                         {"zoneName", values[4]}});
        callJavaGameInterface("submitExtendData", {"loginGameRole", Func::tbToString(role)});
        callJavaGameInterface("submitRoleInfo", values);
    }
    if (std::exchange(submitCreateRoleCharid, std::nullopt) == values[0].toText())
        callJavaGameInterface("submitRoleCreate", values);
    if (isOtherLogin(g_OtherLogin_Apple) && !std::exchange(initIOS, true)) {
        callJavaGameInterface("initios");
        tryRestorePay(false);
    }
}

}  // namespace vuro
