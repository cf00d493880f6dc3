#include "features/login/windows/LicenseUI.h"

#include "core/Channel.h"
#include "core/func/UserSettings.h"
#include "core/platform/JavaGameInterface.h"
#include "engine/io/Files.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ScrollView.h"
#include "features/login/LoginFlow.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

constexpr char kAnswerKey[] = "gamelicenseset";
constexpr char kAccepted[] = "accept";

}  // namespace

LicenseUI::LicenseUI() : LoginPage("LicenseUI") {
    button("btnAccept", [this] { btnAccept(); });
    button("btnReject", JavaGameInterface::exitGame);
}

bool LicenseUI::isAccepted() { return getUserString(kAnswerKey) == kAccepted; }

void LicenseUI::fill() {
    if (isHideHeroIconChannel(ChannelLook::kAgreementWithoutLogo))
        SetImg(bg(), "Image_26", "res/newui/login/logo_none.png");
    auto& panel = get<ScrollView>("PanelInfo");
    RichText2* text =
        panel.content().add(CreateRichItem(panel.width(), 0, Files::read("res/license.txt").value_or("")));
    text->setDefaultFontColor(styleColor("ink"));
    text->formatText();
    panel.setBarImage("");
    panel.setInnerSize({panel.width(), text->height()});
    panel.jumpToTop();
}

void LicenseUI::btnAccept() {
    Close();
    setUserString(kAnswerKey, kAccepted);
    showLoginWindow();
}

}  // namespace vuro
