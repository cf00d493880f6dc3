/*
 * Brings the client from an opened window to the running game in two stages. startClient starts
 * the director, prepares device, logs, error reports, screen and channel, and then shows the
 * splash. The timer of the splash leads to runLogoGame and from there, directly or by way of the
 * update check, to MainEnterGame, which builds the layers, starts the features and fires
 * mainEntered. Both stages work on the shared startup() and settings().
 */
#include "app/StartUp.h"

#include "app/FeatureList.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "config/ApkVersionConf.h"
#include "config/GameConf.h"
#include "core/Channel.h"
#include "core/LogFile.h"
#include "core/Settings.h"
#include "core/channelSpecInfo.h"
#include "core/constants/Channels.h"
#include "core/errors/ErrorReports.h"
#include "core/platform/Device.h"
#include "core/platform/SendChannel.h"
#include "core/state/Startup.h"
#include "engine/io/Files.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/sprite/Sprite.h"
#include "features/login/update/UpdateManager.h"
#include "network/http/JournalHttp.h"
#include "ui/kit/Placement.h"
#include "ui/notice/RepairDialogView.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

constexpr double kSplashSeconds = 0.5;
constexpr std::string_view kSplashName = "layerStartGame";
constexpr Node::Tag kLogoTag = 1001;
constexpr int kSplashOrder = 0;  // below the layers, where an error of the main entry is shown

// Type 1 is for an iPhone whose bridge answers "1" and for any window more than twice as wide as
// high. 2400 by 1080 gives 1; 2000 by 1000, exactly twice, gives 0.
void classifyScreen() {
    const Size window = Director::windowSize();
    const bool notched =
        Platform::kind() == Platform::Kind::IPhone && gameInterfaceCall0("getScreenUIChangeType") == "1";
    startup().g_iScreenUIType = notched || window.width > 2 * window.height ? 1 : 0;
}

// A channel that is no positive number tells of a broken update: what was downloaded goes.
void checkChannel() {
    Settings& client = settings();
    if (Value(client.g_OtherLoginChannel).toNumber() > 0) return;
    // createDownloadDir supplies the path to remove, and the second call puts an empty folder back
    // in its place.
    Files::removeFolder(Files::createDownloadDir());
    Files::createDownloadDir();
    // All four are set together, so that login, game and gifts go by the same channel.
    client.g_OtherLoginChannel = client.g_OtherLoginSubChannel = client.g_GameChannel = client.g_GiftChannel =
        g_OtherLogin_trunk;
}

// True when the SDK counts as started.
bool startAnalytics(const AnalyticsSettings& sdk, std::string_view androidMethod, std::string_view command) {
    if (!sdk.open || sdk.appId.empty() || sdk.channelId.empty()) return false;
    if (Platform::isAndroid()) {
        // Android needs the general ids alone. The other branch uses a pair of its own and makes
        // no call when one of the two is empty.
        KMGameInterface::getInstance().callStaticMethod(bridgeCommand(androidMethod, {sdk.appId, sdk.channelId}));
    } else if (!Platform::isWindows() && !sdk.iosappId.empty() && !sdk.ioschannelId.empty()) {
        gameInterfaceCall0(command, {sdk.iosappId, sdk.ioschannelId});
    }
    // The answer rests on the settings tested at the top: on Windows no call is made and it is
    // still true.
    return true;
}

// Replaces the game and gift channels for the two fusion logins and leaves the others as they are.
// When the SDK names no channel, getSendChannelId supplies it.
void takeFusionChannel() {
    const bool android = isOtherLogin(g_OtherLogin_fusionAndroid);
    if (!android && !isOtherLogin(g_OtherLogin_fusionIos)) return;
    std::string channel = android ? FusionSdk::androidChannel() : FusionSdk::iosChannel();
    if (channel.empty()) channel = getSendChannelId(!android);
    settings().g_GameChannel = settings().g_GiftChannel = channel;
}

void AfterUpdateReloadModules() { UpdateManager::resetModuleFile(); }

// Runs when the splash time and any update are over. The splash is taken away only after the
// features have started, so it covers the screen until then. mainEntered fires last, because its
// subscribers open windows and call functions that need the layers and features in place.
void MainEnterGame() {
    AfterUpdateReloadModules();
    Startup& state = startup();
    state.G_ENTERMAIN = true;
    state.g_GameStartTime = Clock::wall();
    nameRunInCrashes();
    if (settings().g_showClientVersionCode) UpdateManager::showCurVersion(GameScene::Instance());
    state.g_Scale = fitScale(Director::windowSize());
    // The fight is scaled down but never up: a scale of 0.8 stays 0.8, while 1.3 becomes 1.
    state.g_FightScale = std::min(state.g_Scale, 1.f);

    GameScene::Instance().initLayers();
    takeFusionChannel();
    setSafeAreaByUIType();
    startFeatures();
    GameScene::Instance().removeChild(kSplashName);
    Director::setDisplayStats(settings().g_DisplayStats);
    mainEntered()();
}

void runLogoGame() {
    cclog("enter runLogoGame");
    JournalHttp::anZhuangLog();
    JournalHttp::jiHuoLog();
    // With the update system on, MainEnterGame is handed over as the continuation and does not run
    // from here.
    if (settings().g_openClientUpdateSys) return UpdateManager::checkUpdate(MainEnterGame);
    cclog("runLogoGame will enter MainEnterGame");
    MainEnterGame();
}

void showSplash() {
    const bool dark = isHideHeroIconChannel(ChannelLook::kDarkStart);
    const Size window = Director::windowSize();
    Node* splash = GameScene::Instance().add(make<ColorLayer>(dark ? kBlack : kWhite, window), kSplashOrder,
                                             std::string(kSplashName));
    // A picture that does not exist is left out without an error. As y points up, `below` is
    // subtracted: 200 puts the warning text 200 units under the middle of the window.
    const auto addPicture = [&](std::string_view path, float below, Node::Tag tag) {
        if (Files::exists(path)) splash->add(make<Sprite>(path), 0, tag)->setPosition(window.center() - Vec2(0, below));
    };
    if (!isOtherLogin(g_OtherLogin_ownScreenB)) {
        addPicture(dark ? "res/newui/login/marlquist2.png" : "res/newui/login/marlquist.png", 0, kLogoTag);
    }
    addPicture("res/godui/login/text_jinggao.png", 200, Node::kNoTag);
    // Because the entry comes only after some frames, the caller of startClient still has time to
    // subscribe to mainEntered.
    splash->after(kSplashSeconds, runLogoGame);
}

}  // namespace

// The signal is built on first use, so it exists for whoever asks first, whatever the order in
// which files are initialised.
Signal<>& mainEntered() {
    static Signal<> signal;
    return signal;
}

void startClient(Director::Options view) {
    view.title = "vuro";
    Director::start(view);
    startup().g_bAlreadyEnterMain = true;
    // An exception in one step is reported and skips all the steps after it, the splash included;
    // startClient itself returns as usual.
    guarded("the start", [] {
        setUpDevice();
        setFileLog(settings().g_FileLog);
        setUpRepairDialog();
        setUpErrorReports();
        classifyScreen();
        // May replace the channel, so it goes ahead of the steps that load and apply what depends
        // on the channel.
        checkChannel();
        loadChannelSpecInfo();
        GameConf::applyChannelChoice();
        startup().g_ApkVer = ApkVersionConf::getLatestVersionInfo().version;
        startup().g_TalkingDataGAOpen =
            startAnalytics(settings().g_TalkingDataGA, "AppActivity.TalkingDataGAInit", "tdonInitGA");
        startup().g_TalkingDataCPAOpen =
            startAnalytics(settings().g_TalkingDataCPA, "AppActivity.TalkingDataAppCpaInit", "tdonInitCPA");
        GameScene::run();
        // Without the splash there is no timer either, so the main entry does not follow from
        // here.
        if (!startup().g_initOK) showSplash();
    });
}

}  // namespace vuro
