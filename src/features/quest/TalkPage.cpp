#include "features/quest/TalkPage.h"

#include <utility>

#include "config/world/Object3DBodyConf.h"
#include "engine/widget/RichText2.h"
#include "model/player/OwnPlayer.h"
#include "ui/figure/Enlargement.h"
#include "ui/figure/Figure.h"
#include "ui/page/PutsAway.h"
#include "ui/page/uisys.h"
#include "ui/text/RichMarkup.h"
#include "world/object/BodyClips.h"

namespace vuro {

namespace {

constexpr int kVeilOpacity = 70;
constexpr float kSpeakerScale = 2.6f, kListenerScale = 2.4f, kFaceAngle = 25;
constexpr float kFeetBelowHeight = 175, kHighestFeet = 28;  // in the units of a body
constexpr Color kListenerTint{130, 130, 140};
constexpr float kTextSize = 26, kSmallestTextSize = 16, kTextRoom = 108;

// A tall one is seen from the waist up, a small one stands on the band.
void placeFigure(Widget& stand, const FigureLook& look, float angle) {
    const BodyRow* body = Object3DBodyConf::getConfig(BodyClips::convert3DBody(look.body));
    Node* pedestal = stand.add(make<Node>(), 0, "pedestal");
    pedestal->setPassesColorDown(true);
    pedestal->setPosition(stand.width() / 2,
                          std::clamp(kFeetBelowHeight - (body ? body->height : 0), 0.f, kHighestFeet) * kSpeakerScale);
    if (Figure* figure = pedestal->add(makeFigure(look))) {
        figure->setScale(1 / screenEnlargementOf(look.body));
        figure->setFaceAngle(angle);
    }
}

void stress(Widget& stand, bool speaks) {
    Node* pedestal = stand.find("pedestal");
    if (!pedestal) return;
    pedestal->setScale(speaks ? kSpeakerScale : kListenerScale);
    pedestal->setTint(speaks ? kWhite : kListenerTint);
}

}  // namespace

TalkPage::TalkPage(std::string className) : BasePage(std::move(className)) {
    setLayout("StoryTalk");
    setStackPage(false);
}

void TalkPage::AfterCreate() {
    uisys::winUI::clearCache();  // after a talk the player stands on the map, whatever it has interrupted
    npcBody_ = 0;
    SetWindowPos(g_UIPOSTYPE_BOTTOM);
    AddMask(false, kVeilOpacity);
    for (Widget* read : {mask(), &get("speech")}) {
        read->onClick([this] { onTap(); });
        putsAway(*read);
    }
}

void TalkPage::showNpcLine(std::string_view text, std::string_view name, int body) {
    if (std::exchange(npcBody_, body) != body) {
        get("npcStand").removeChildren();
        if (body > 0) placeFigure(get("npcStand"), FigureLook::ofRole(body), kFaceAngle);
    }
    showLine(text, name, false);
}

void TalkPage::showOwnLine(std::string_view text) {
    const auto look = figureSource().ownLook ? figureSource().ownLook() : std::nullopt;
    if (look && get("ownStand").children().empty()) placeFigure(get("ownStand"), *look, -kFaceAngle);
    const std::string& name = OwnPlayer::getInstance().name();
    showLine(text, name.empty() ? "我" : name, true);
}

void TalkPage::showLine(std::string_view text, std::string_view name, bool own) {
    stress(get("npcStand"), !own);
    stress(get("ownStand"), own);
    get("npcPlate").setVisible(!own && !name.empty());
    get("ownPlate").setVisible(own);
    setText(own ? "txtOwnName" : "txtName", name);

    auto& speech = get<RichText2>("txtTalk");
    for (float size = kTextSize; size >= kSmallestTextSize; size -= 2) {
        speech.setDefaultFontSize(size);
        speech.setText(ToNewRichStr(text));
        if (speech.height() <= kTextRoom) return;
    }
}

}  // namespace vuro
