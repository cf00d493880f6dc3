#include "features/login/windows/LoginPage.h"

#include "core/audio/AudioMananger.h"
#include "engine/Director.h"
#include "features/login/windows/Landscape.h"
#include "ui/notice/WaitEnterGame.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {
constexpr char kMusic[] = "sound/login.mp3";
}

void LoginPage::AfterCreate() {
    mask()->add(make<Landscape>(Director::windowSize()));
    if (AudioMananger& audio = AudioMananger::getInstance(); audio.lastMusicFile() != kMusic) audio.playMusic(kMusic);
    watch(Director::events().keyReleased, [this](Key key) {
        const bool covered = openPages().back() != this || tips::getCurShowTips() || isWaiting();
        if (key == Key::Enter && !covered) onEnterKey();
    });
    fill();
}

void LoginPage::showWait(std::string_view text) {
    if (!IsShow()) return;
    if (!waitEnterGame) waitEnterGame = bg()->add(WaitEnterGame::create());
    waitEnterGame->setTipsLabel(text);
}

void LoginPage::removeWait() {
    if (waitEnterGame) waitEnterGame->remove();
    waitEnterGame = nullptr;
}

}  // namespace vuro
