#include "features/login/windows/LoginPage.h"

#include "core/audio/AudioMananger.h"
#include "engine/Director.h"
#include "engine/platform/Platform.h"
#include "engine/widget/EditBox.h"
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
        if (key == Key::Enter && !isCovered()) onEnterKey();
        if (key == Key::Tab) openField();
    });
    fill();
}

bool LoginPage::isCovered() const { return openPages().back() != this || tips::getCurShowTips() || isWaiting(); }

void LoginPage::openField() {
    if (!Platform::isWindows() || !IsShow() || isCovered()) return;
    EditBox* const field = fieldToFill();
    if (!field) return;
    field->open();
    field->selectAll();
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
