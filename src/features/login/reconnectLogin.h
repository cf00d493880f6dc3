#pragma once

#include <string>

#include "base/Value.h"

// Brings a connection that was lost in the world back by itself, if possible onto the map that is still shown.
// A close that must not start it goes through NetInfoNotice::closeOnPurpose().
namespace vuro::reconnectLogin {

enum class Status {
    Idle,
    Asking,      // the login API, for a new ticket
    Connecting,  // to the game server
    Certifying,
    Resumed,  // the server goes on with the game
    SameMap,  // the home screen is back; the staged start runs
};
Status reconnectStatus();

inline double reconnectEndTime = 0;  // wall clock; 0 unless the server went on with the game
inline bool hideUI = false;          // a reconnect that starts now shows no panel

void setLastLoginInfo(int serverid, std::string username);

// Starts the reconnect, or starts it over. False when no login is known.
bool disconnectLogin();
void server_select_callback(const Value& reply);
bool checkReconnectConnect();
void s2cCheckReconnect(const Value& verdict);
// Asked before a map loads; `sameMap`: its id and index are those of the one that is shown. True: don't load it.
bool checkReconnectEnterMap(bool sameMap);
void resetReconnect();
void returnLogin();  // gives up

bool lockTouch();  // of the whole screen
void unlockTouch();

}  // namespace vuro::reconnectLogin
