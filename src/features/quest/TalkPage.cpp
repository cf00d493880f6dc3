#include "features/quest/TalkPage.h"

#include <utility>

#include "engine/widget/RichText2.h"
#include "model/player/OwnPlayer.h"
#include "ui/figure/Figure.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr int kVeilOpacity = 70;
constexpr float kSpeakerScale = 2.5f, kListenerScale = 2.25f, kFaceAngle = 25;
constexpr Color kListenerTint{110, 110, 120};
constexpr float kTextSize = 26, kSmallestTextSize = 16, kTextRoom = 108;

void placeFigure(Widget& stand, const FigureLook& look, float angle) {
    Figure* figure = stand.add(makeFigure(look), 0, "figure");
    if (!figure) return;
    figure->setPosition(stand.width() / 2, 0);
    figure->setFaceAngle(angle);
}

void stress(Widget& stand, bool speaks) {
    Node* figure = stand.find("figure");
    if (!figure) return;
    figure->setScale(speaks ? kSpeakerScale : kListenerScale);
    figure->setTint(speaks ? kWhite : kListenerTint);
}

}  // namespace

TalkPage::TalkPage(std::string className) : BasePage(std::move(className)) {
    setLayout("StoryTalk");
    setStackPage();
}

void TalkPage::AfterCreate() {
    npcBody_ = 0;
    AddMask(false, kVeilOpacity);
    mask()->onClick([this] { onTap(); });
    get("speech").onClick([this] { onTap(); });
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
