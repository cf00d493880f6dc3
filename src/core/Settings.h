#pragma once

#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

inline constexpr int scriptVer = 3407;
inline constexpr int resVer = 7306;

struct AnalyticsSettings {
    bool open = false;
    std::string appId, channelId, iosappId, ioschannelId;
};

// What a build or a settings file decides. An empty address, key or account switches its service off.
struct Settings {
    // Scheme and host ("https://example.org"). In a settings file they stand for all of that host's addresses below.
    std::string webHost, backupWebHost;

    std::string g_LoginPhp = "http://127.0.0.1:8720/LoginPHP/game/module/";  // request script names are appended
    std::string g_LoginPhp_Backup;
    std::string g_PayPhp;
    std::string g_GoodsPhp = "http://127.0.0.1:8720/PayPHP/index.php/shop/shop_list";
    // Folders. The files in them: "versionlist"; "version", and what the self-repair asks for.
    std::string g_UpdateListUrl;
    std::string g_VersionFileUrl;
    std::string g_UpdateNoticeUrl;  // what is new, as plain text
    std::string g_SoundUpload = "http://127.0.0.1:8720/SoundPHP/index.php?/sound/upload";
    std::string g_SoundGet = "http://127.0.0.1:8720/SoundPHP/index.php?/sound/get/";  // the voice key is appended
    std::string g_PushLog;
    // Replaced at start by the channel's, one of the next two.
    std::string g_photoServerUrl = "http://127.0.0.1:8720/ImagePHP/";
    std::string publicPhotoUrl;
    std::string developerPhotoUrl;
    std::string g_RegisterPhp;
    std::string g_RegisterUrl;
    std::string g_GamePayUrl = "http://127.0.0.1:8720/PayPHP/index.php/pay/callback/";
    std::string g_GamePayOrderUrl = "http://127.0.0.1:8720/PayPHP/index.php/pay/build_order";
    std::string g_GameApplePayOrderUrl = "http://127.0.0.1:8720/PayPHP/index.php/pay/check_order";
    std::string g_GameApplePushNotifyUrl;
    std::string m_shareUrl;  // the page that a share links to

    // The speech service: where its token comes from, where it listens, and the keys that it has issued.
    std::string recognition_InitURL, recognition_URL;
    std::string recognition_APIKEY, recognition_SECRETKEY;

    bool g_ShowErrorLog = false;  // errors on screen, and the chat's tester commands
    bool g_openClientUpdateSys = true;
    bool g_showClientVersionCode = true;
    bool g_closeChallenge = false;
    bool g_DisplayStats = false;
    int g_IsRegi = 1;  // 1 and 3 offer registration
    bool g_bXinGePushOpen = false;
    bool g_bXinGePushMsg = false;
    AnalyticsSettings g_TalkingDataGA{false, "7B1D05AA6E3C48F2D9B6041E5A7C2F90", "广告渠道1",
                                      "7B1D05AA6E3C48F2D9B6041E5A7C2F90", "广告渠道1"};
    AnalyticsSettings g_TalkingDataCPA{false, "c0d94a7e12f65b38e9a0d4c7b1f8e256", "广告渠道2",
                                       "7B1D05AA6E3C48F2D9B6041E5A7C2F90", "广告渠道2"};

    // The server and the tester commands switch these two, but no line depends on them: the log is always written, and
    // there is one console.
    bool g_closeCClog = true;
    bool g_releasecclog = false;
    bool g_FileLog = false;

    bool g_GameOtherLogin = false;  // the player signs in through a channel's SDK
    std::string g_OtherLoginChannel = "99998";
    std::string g_OtherLoginSubChannel = "99998";
    std::string g_GameChannel = "99998";
    std::string g_GiftChannel = "99998";
    std::string g_OtherLoginGameId;
    std::string g_OtherLoginCPId;
    std::string g_LoginValidityKey;
    std::string g_SignKey;
    std::string g_GameAppleLoginSendVersion;
    std::string g_SDKVersion;

    bool g_CloseSendMail = false;
    std::string g_ServerPlatform;
    std::string mailHost, mailAccount, mailPassword;
    std::string mailCertificates;  // a PEM file, for a mail server that no public authority vouches for
    std::string errorReportRecipient, dumpReportRecipient;
    std::string buildTime;
    std::string recoverPublicKey;  // Ed25519 in Base64: checks the recover file of the self-repair

    std::string platform = "Windows";  // or "Android", "iPhone", "iPad", "Other"
    Value bridgeAnswers;               // see KMGameInterface::setAnswers

    // The offline test mode. Body-part maps lead from an OBJECTBODY_ slot to an id.
    bool g_tester_local_run = false;
    std::string g_tester_local_mappath = "res/map/kavremortai/kavremortai.map";
    int g_tester_local_mappx = 64;
    int g_tester_local_mappy = 72;
    Value g_tester_playerBody = Value::table({{0, 1000014}, {4, 1003650}, {6, 1005650}});
    bool g_tester_noblock = true;
    Value g_tester_combinobject;  // nothing: the viewer's own sample avatars
    Value g_tester_ObjectList;    // a list of {bodyInfo, posX, posY}
};

Settings& settings();

// Overrides settings by the members of a JSON object. Answers one complaint for each member that is unknown or of the
// wrong kind; the others apply all the same. Unless given themselves, the addresses follow their host, and sub-, game
// and gift channel follow g_OtherLoginChannel.
std::vector<std::string> applySettings(const Value& json);

}  // namespace vuro
