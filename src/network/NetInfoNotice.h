#pragma once

#include <functional>
#include <string>

#include "base/Signal.h"

namespace vuro {

// Decides what follows when the game link comes up, fails or is lost. It certifies from session() by itself; all that
// needs a window, the map or the login flow is asked for through the members below.
class NetInfoNotice {
public:
    static NetInfoNotice& getInstance();

    // Answered by the login flow and the world.
    std::function<bool()> isReconnecting = [] { return false; };  // reconnectStatus is above 0
    std::function<bool()> isInWorld = [] { return false; };       // the login record has been applied

    // Before the certification: select the host of a merged server, close WaitGame, checkReconnectConnect().
    Signal<> linkUp;
    // After it: start the pet data afresh, release unused resources.
    Signal<> certified;
    // Every loss of a link that was up, before anything else: finish a cut-scene, clear MapManager's bInit.
    Signal<> linkLost;
    // Start the automatic reconnect, or start it over: disconnectLogin().
    Signal<> reconnectWanted;
    // A connect from the server list or the role creation failed. Nothing else tells the player.
    Signal<> firstConnectFailed;
    // Clear the tutorial's data, then clearToReLogin().
    Signal<> gameResetWanted;
    // Show the text in a confirm dialog whose two answers both call setSelectServerWin().
    Signal<const std::string&> backToServerList;
    // Show the text in a confirm dialog whose two answers both call setLoginWin().
    Signal<const std::string&> backToLogin;

    enum class Warning { Shown, Suppressed };

    // Closes the link without starting a reconnect. While g_netConnect is set the game is reset and, unless the caller
    // has a dialog of its own, the player is sent back to the login; clear g_netConnect first for a silent close.
    void closeOnPurpose(Warning warning = Warning::Shown);

    // The text of a logon error, or "": a loss within 15 s is explained with it.
    void noteLoginError(std::string message);

    // The account has signed in elsewhere.
    void reloginUser();

private:
    friend class TGameSocket;

    void onLinkUp();
    void onConnectFailed();
    void onLinkLost();
    std::string lossText() const;

    std::string g_LoginErrorMsg;
    double g_LoginErrorTime = 0;
    int curDisconnectNum_ = 0;
    Warning warning_ = Warning::Shown;
};

}  // namespace vuro
