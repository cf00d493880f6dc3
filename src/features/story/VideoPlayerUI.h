#pragma once

#include "engine/platform/VideoPlayer.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Plays one video over the whole window, with the music paused.
class VideoPlayerUI final : public Page<VideoPlayerUI> {
public:
    enum class Result { NotPlayed = 0, Closed = 1, NoPath = 2, NoPlayer = 3, Ended = 4 };
    using Callback = std::function<void(const Value& userData, Result)>;

    VideoPlayerUI();

    // `callback` runs exactly once: when the page closes, or at once if there is no player or no such file.
    void playVideo(std::string path, double maxTime, Callback callback, Value userData = {}, Node* parent = nullptr);
    void stopVideo();
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void showVideo();
    void onPlayerEvent(VideoPlayer::Event event);
    void onMovieEnd() { closeWith(Result::Ended); }
    void closeWith(Result result);
    double timeLimit() const;

    std::string mVideoPath;
    double mMaxTime = 0;
    Callback mCallback;
    Value mUserData;
    Result mCallbackParam = Result::Closed;
    Weak<VideoPlayer> mVideoPlayer;
    Weak<Node> mBGView;
    bool pausedMusic_ = false, isSample_ = false;
};

}  // namespace vuro
