#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "features/login/LoginFlow.h"

// The requests to the login API. Each is tried six times, on the primary and the backup address in turn; a refusal is
// an answer like any other. Requests may run side by side, each with a retry timer of its own.
namespace vuro::login_deal {

inline std::string loginUserName = "0", loginUserId = "0";
inline std::string loginAuthkey;  // a secret
inline std::string loginType;
inline std::optional<std::string> create_time;           // of the role
inline int g_PayOpen = 0;                                // 1: channel builds may open the recharge window
inline std::string g_gameChannelId, g_gameSubChannelId;  // as the back-end names them to the iOS fusion build
inline std::string g_apple_push_token;

// The state of the real-name registration.
inline int shiming = 1;  // 1: registered
inline Value shimingtime;
inline std::optional<double> shimingcreate, shiming_ts;
inline bool shiming_pay = false;  // ask for it before a payment

void OtherLogin(std::string_view sdkToken);
void Login(std::string_view userName, std::string_view password, ReplyHandler callback);
// The name is a copy: a reconnect passes the remembered one, which this call replaces.
void Login_server(int serverid, std::string userName, ReplyHandler callback, bool reconnect = false);
void create(std::string_view roleName, int job, int sex, int head, ReplyHandler callback);

// The player has gone elsewhere: no further attempt, answer or notice.
void cancelRequests();

std::pair<std::string, std::string> getUserChannel(std::string_view account);
void replaceDomain(Value& reply);
std::string getGameVersion();
void convertShiming(const Value& loginReply);

}  // namespace vuro::login_deal
