#pragma once

#include <string>
#include <string_view>

#include "base/Signal.h"

// A client that fails before its main entry fetches its channel's recover file, writes the data files in it into the
// download folder, and quits, so that the next start finds them.
//
//     --[[RECOVER-FILE-1]]-- SIGNATURE     Base64; Ed25519 over all that follows this line's line end
//     --[[RECOVER-BEGIN]]--
//     --FILE:res/config/table.csv
//     the content
//     --[[RECOVER-END]]--
namespace vuro {

struct RecoverChannel {
    enum class Kind { NoSdk, Sdk, FusionIos, FusionAndroid, FusionAndroidSub };
    Kind kind;
    std::string channel, subChannel;
};

RecoverChannel recover_checkFusionSubChannel();

// True when the signature is good, and there were files, and all of them were written.
bool recover_recoverFile(std::string_view text);

// Once a run, and only with g_VersionFileUrl and recoverPublicKey set. When true, the report follows the download.
bool recover_tryRecoverUpdate(const std::string& crashText);

// Whoever hears `wanted` shows the layout "res/Dialog.json" in the middle of the running scene at kZOrder, follows
// `changed` with its "txt", "btnConfirm" and "btnClose" (both quit), and then calls startCountDown(). Without that
// call the client doesn't quit by itself.
namespace RepairDialog {

inline constexpr int kZOrder = 100000;

struct Events {
    Signal<> wanted;
    Signal<const std::string& /*text*/, bool /*showButtons*/> changed;
};
Events& events();

void startCountDown();

}  // namespace RepairDialog

}  // namespace vuro
