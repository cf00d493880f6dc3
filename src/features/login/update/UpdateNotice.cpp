/*
 * Fetches the notice text and shows it in a scrolling window, remembering the version it was last
 * shown for in the user settings.
 */
#include "features/login/update/UpdateNotice.h"

#include "base/Text.h"
#include "base/Utf8.h"
#include "core/Settings.h"
#include "core/func/UserSettings.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScrollView.h"
#include "features/login/update/UpdateManager.h"
#include "network/http/http.h"

namespace vuro {

namespace {

constexpr char kShownVersionKey[] = "updateNoticeVersion";
constexpr size_t kMostCharacters = 8000;

bool wasShown() { return getUserString(kShownVersionKey) == UpdateManager::getApkVersion(); }

}  // namespace

UpdateNotice::UpdateNotice() : Page("UpdateNotice") {
    button("btnOk", [this] { Close(); });
}

void UpdateNotice::checkShow() {
    if (settings().g_UpdateNoticeUrl.empty() || wasShown()) return;
    http::send_get_return_str(settings().g_UpdateNoticeUrl, [this](const std::string& text) {
        // wasShown is asked again because another request may have shown the notice while this one
        // was under way.
        if (trim(text).empty() || !utf8::isValid(text) || wasShown()) return;
        // The cut counts characters, not bytes, so it can't split a multi-byte one.
        text_ = replaceAll(utf8::firstCharacters(text, kMostCharacters), "\r", "");
        // The version is stored only if the window did open; otherwise a later check tries again.
        if (Show()) setUserString(kShownVersionKey, UpdateManager::getApkVersion());
    });
}

void UpdateNotice::showSample() {
    text_ = "新版本已经到来。\n\n一、开放新的服务器。\n二、修复了若干问题。";
    Show();
}

// text_ must be filled before Show. The label starts with height 0 and its text is set before its
// size is read, since that size decides how far the view scrolls.
void UpdateNotice::AfterCreate() {
    auto& view = get<ScrollView>("notice");
    Label* label = view.content().add(makeStyled<Label>("text"));
    label->setAlign(TextAlign::Left);
    label->setSize({view.width(), 0});
    label->setText(text_);
    label->setAnchor({0, 0});
    view.setInnerSize(label->size());
    view.jumpToTop();
}

}  // namespace vuro
