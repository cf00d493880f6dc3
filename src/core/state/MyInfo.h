#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vuro {

// The signed-in account and role. The login flow fills it.
struct AccountInfo {
    std::string username;
    int64_t charid = 0;
    int serverid = 0;
    std::string sessionid;  // a secret
    int64_t expire = 0;
    std::string serverip;
    std::string platformid;
    std::string clientip, clientipv6;

    // The ticket for creating a role, and the role that was asked for.
    std::string setup, timestamp, sign;
    std::string nickname;
    std::optional<int> job;
};

inline AccountInfo MyInfo;

}  // namespace vuro
