/*
 * Shows one video on a black backdrop above the rest of the window and reports through a callback
 * how it went. playVideo() fills the fields and opens the page, AfterCreate() pauses the music and
 * starts the player, and the player's events, a time limit or a regular check on the player then
 * close the page. Every way out passes through BeforeClose(), which stops the player, schedules
 * the music's return and runs the callback.
 */
#include "features/story/VideoPlayerUI.h"

#include "core/KMTimer.h"
#include "core/audio/AudioMananger.h"
#include "core/audio/DRAudioEngine.h"
#include "engine/Director.h"
#include "engine/io/Files.h"
#include "engine/platform/Platform.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/sprite/Sprite.h"

namespace vuro {

namespace {

constexpr char kMusicTimer[] = "VideoPlayerUI_pausemusic";
constexpr int kOverAll = 4000000;
constexpr Node::Tag kWatchdogTag = 987650048, kEndTag = 987650028, kTimeLimitTag = 987650037;
constexpr double kWatchdogSeconds = 0.5, kAfterEvent = 0.01, kMusicPause = 1, kDefaultLimit = 60, kDesktopLimit = 1;

void resumeMusic() {
    if (AudioMananger::getInstance().checkPlayMusic()) DRAudioEngine::resumeMusic();
}

}  // namespace

VideoPlayerUI::VideoPlayerUI() : Page("VideoPlayerUI") { setLayout(""); }

void VideoPlayerUI::playVideo(std::string path, double maxTime, Callback callback, Value userData, Node* parent) {
    // A video that still shows is closed first, so its own callback runs before the fields below
    // are overwritten.
    if (IsShow()) Close();
    if (!VideoPlayer::isAvailable() || !Files::isResourcePath(path) || !Files::exists(path)) {
        if (callback) callback({}, Result::NotPlayed);
        return;
    }
    mVideoPath = std::move(path);
    mMaxTime = maxTime;
    mCallback = std::move(callback);
    mUserData = std::move(userData);
    mCallbackParam = Result::Closed;
    Show(parent);
}

void VideoPlayerUI::showSample() {
    // The flag is up only while Show() runs; AfterCreate() then puts up two stills and returns
    // before it touches the player or the music.
    isSample_ = true;
    Show();
    isSample_ = false;
}

void VideoPlayerUI::AfterCreate() {
    RemoveMask();
    bg()->setOrder(kOverAll);
    bg()->setAnchor({0, 0});
    bg()->setPosition(0, 0);
    bg()->setScale(1);
    mBGView = bg()->add(make<ColorLayer>(kBlack, Director::windowSize()), kOverAll);
    if (isSample_) {
        for (const char* still : {"story/ctgw.jpg", "godui/stage/kaichang1.png"})
            mBGView->add(make<Sprite>(still))->setPosition(mBGView->size().center());
        return;
    }
    if (mVideoPath.empty()) return closeWith(Result::NoPath);

    // Closing a video brings the music back after 1 second. If the next video starts within that
    // second, the timer has to go, or the music would resume under it.
    KMTimer::killTimer(kMusicTimer);
    DRAudioEngine::pauseMusic();
    pausedMusic_ = true;
    showVideo();
}

void VideoPlayerUI::showVideo() {
    const Ref<VideoPlayer> player = VideoPlayer::create();
    // pausedMusic_ is already set, so closing here also brings the music back.
    if (!player) return closeWith(Result::NoPlayer);
    mVideoPlayer = mBGView->add(player);
    player->setFullScreen(true);
    player->setSize(mBGView->size());
    player->setAnchor({0.5f, 0.5f});
    player->setPosition(mBGView->width() / 2, mBGView->height() / 2);
    watch(player->events, [this](VideoPlayer::Event event) { onPlayerEvent(event); });
    player->play(Files::find(mVideoPath).value_or(mVideoPath));
    mBGView->after(
        timeLimit(), [this] { onMovieEnd(); }, kTimeLimitTag);

    // The player has the first period to get going.
    const Action pause = act::delay(kWatchdogSeconds), check = act::call([this] {
                                                           if (mVideoPlayer && !mVideoPlayer->isPlaying()) Close();
                                                       });
    // The first check comes after 0.5 + 0.5 = 1 second, the later ones every 0.5 seconds.
    bg()->runAction(act::sequence({pause, act::forever(act::sequence({pause, check}))}), kWatchdogTag);
}

void VideoPlayerUI::onPlayerEvent(VideoPlayer::Event event) {
    using enum VideoPlayer::Event;
    if (event == Playing || event == Failed || !mBGView || mBGView->hasActionWithTag(kEndTag)) return;
    // The page closes from a later action, not inside the player's own event, and the tag makes
    // several events in a row schedule a single close.
    mBGView->after(
        kAfterEvent, [this] { onMovieEnd(); }, kEndTag);
}

double VideoPlayerUI::timeLimit() const {
    if (!Platform::isAndroid() && !Platform::isIos()) return kDesktopLimit;
    // A maxTime of 90 is taken as it is; 0 or 0.5 gives 60.
    return mMaxTime >= 1 ? mMaxTime : kDefaultLimit;
}

void VideoPlayerUI::closeWith(Result result) {
    mCallbackParam = result;
    Close();
}

void VideoPlayerUI::stopVideo() {
    // Both pointers are cleared before the player stops, so an event raised by stop() finds no
    // backdrop and onPlayerEvent() ignores it.
    Node* const backdrop = std::exchange(mBGView, nullptr);
    if (VideoPlayer* player = std::exchange(mVideoPlayer, nullptr)) player->stop();
    if (backdrop) backdrop->remove();
}

void VideoPlayerUI::BeforeClose() {
    stopVideo();
    mVideoPath.clear();
    mMaxTime = 0;
    if (std::exchange(pausedMusic_, false)) KMTimer::delayCall(kMusicTimer, kMusicPause, resumeMusic);
    // The fields are emptied before the callback runs, so if it leads to another close, there is
    // nothing left to call twice.
    const Value userData = std::exchange(mUserData, {});
    const Result result = std::exchange(mCallbackParam, Result::Closed);
    if (const Callback callback = std::exchange(mCallback, nullptr)) callback(userData, result);
}

}  // namespace vuro
