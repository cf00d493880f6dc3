#pragma once

#include <functional>

#include "base/Value.h"

// The road from the start of the client to the game connection, and the ways back.
namespace vuro {

using ReplyHandler = std::function<void(const Value& reply)>;

struct LoginOpening {
    bool changeAccount = false;  // another account is wanted: the last one's name isn't offered
    bool sdkScreen = true;       // a channel's own screen opens at once
};

void initOld();  // the start: memory warning, then the user agreement or the login window
void showLoginWindow(LoginOpening opening = {});  // only opens it

// The film before all that. Without one, or without a player for it, it ends at once.
void login_showMovie();
void skipStartMovie();  // nothing while none plays
void movieEnd();        // leads to initOld()

// Back to the login window from anywhere: leaves the world and closes the game connection.
void setLoginWin(bool changeAccount = false);
void showLoginWithoutSDKUI(bool changeAccount = false);
void setSelectServerWin();

// What the login API answers to a sign-in, to the choice of a server and to a new role.
void login_callback(const Value& reply);
void server_select_callback(const Value& reply);
void chuangjian_callback(const Value& reply);

void showRefusal(const Value& reply, std::string_view otherwise = {});  // its msg, as a notice
void setMyInfoData(const Value& reply);                                 // keeps the ticket and connects

// Quitting: hands in what open windows have gathered, and leaves the world, which else waits for a reconnect.
void sayFarewell();

// A connection that the player asked for has come to nothing: tells so, on the server list.
void failEntry();

// Ends the battle, the tips and the like: what may lie over a window of the road.
void clearOverlays();
void resetGame();  // forgets the role and its world
// Closes the game link without a notice and without a reconnect.
void CloseGameSock(const std::function<void()>& then);

// Closes the game connection with neither a reconnect nor a warning.
void disconnectSilently();

}  // namespace vuro
