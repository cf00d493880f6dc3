#include "ui/cells/SmallCells.h"

#include "engine/widget/Label.h"
#include "ui/cells/CellImages.h"
#include "ui/effects/KMEffect.h"
#include "ui/text/EmoteSprite.h"

namespace vuro {

FaceUnit::FaceUnit() : BaseUI("FaceUnit") {
    if (init()) setSize(uilayout()->size());
}

void FaceUnit::setFaceImg(int emoteId) {
    Node* placeholder = find("faceImg");
    if (!placeholder) return;
    if (const EmoteSprite emote = createEmoteSpriteByEmoteId(emoteId)) {
        const Vec2 room = placeholder->position() - Vec2(emote.size.width, emote.size.height);
        placeholder->parent()->add(emote.sprite)->setPosition(room / 2);
    }
    placeholder->remove();
}

Ref<LabelDesktop> LabelDesktop::create(std::string_view text, std::string_view image) {
    auto desktop = make<LabelDesktop>();
    if (!image.empty()) desktop->add(make<Sprite>(image), 0, "buttom");
    desktop->add(make<Label>(text, 40, Color{255, 255, 0}), 0, "txt");
    return desktop;
}

void Arrow::init() {
    KMEffect* effect = add(KMEffect::create(10008));
    effect->setPosition(0, effect->height() / 2);
}

Ref<StarStone> StarStone::create() {
    auto socket = make<StarStone>();
    socket->setSize({50, 50});
    addImage(*socket, "ui/equip/ssitem.png", socket->size().center(), 0, "grid");
    return socket;
}

void StarStone::setIcon(int iconId) {
    if (child("icon")) return;
    addImage(*this, numberedImage("itemsIcon/", iconId), size().center() + Vec2(0, 1), 0, "icon")->setScale(0.5f);
    setQuality();
}

void StarStone::setQuality() {
    if (!child("quality"))
        addImage(*this, "ui/itemGrid/quality1_0.png", size().center(), 1, "quality")->setScale(0.67f);
}

void StarStone::setCount(int newCount) {
    count = newCount;
    if (!child("countTxt")) {
        Label* label = add(make<Label>("", 16), 2, "countTxt");
        label->setOutline(kBlack);
        label->setPosition(size().center() + Vec2(0, 16));
    }
    child<Label>("countTxt")->setText(valueToString(count));
}

void StarStone::setAlpha(float alpha) { child("grid")->setOpacity(int(std::clamp(alpha * 256, 0.f, 255.f))); }

}  // namespace vuro
