#pragma once

#include <string>

namespace vuro {

// The sign-in that the game connection certifies with, and how far that connection has come.
struct Session {
    std::string g_netSession;  // a secret: hand it to Log::addSecret when it is set
    std::string g_netUserName;
    std::string g_netTimestamp;
    bool g_netConnect = false;  // from the certification until the link is lost or closed
    bool g_QuitGame = false;    // the client is quitting: a lost link is ignored
    int g_CONNECT_STATUS = 0;   // only rises
    int g_MAX_CLIENT_STAT = 7;  // last stage of the staged start; only rises
};

inline Session& session() {
    static Session state;
    return state;
}

}  // namespace vuro
