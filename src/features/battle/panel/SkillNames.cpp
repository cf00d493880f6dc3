/*
 * Shows short-lived pictures and card rows over the fight: skill names in a side banner or above a
 * fighter, the line-ups of both sides, and a verdict picture. Skill names and cards go on
 * combat().skilllayer, the verdict on the layout's own layer. The moving pictures remove
 * themselves at the end of their actions, whereas a card row stays until the next message replaces
 * it.
 */
#include "features/battle/panel/SkillNames.h"

#include "config/world/Object3DBodyConf.h"
#include "engine/Director.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/ImageView.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"

namespace vuro::TCombatUI {

namespace {

constexpr float kBannerStep = 200, kHeightWithoutRow = 150;
constexpr Node::Tag kLeftCardsTag = 8881, kRightCardsTag = 8882;
constexpr int kCardPortrait = 1063, kMostCards = 32;
constexpr float kGrown = 1.6f, kUnderWords = 14;  // the latter spares the pointer of a bubble

// Gives null without a skill layer as well as without a picture, so callers that have a picture
// may use the layer unchecked.
Ref<Sprite> namePicture(int64_t nameid) {
    return combat().skilllayer ? KMResourceManager::getUiSprite(valueToString("fight/skillName/", nameid, ".png"))
                               : nullptr;
}

// The limits belong to the wider banner: 199 takes bg2, 200 takes bg3 and 300 takes bg1.
std::string_view bannerFor(float width) {
    return width < 200   ? "fight/skillName/bg2.png"
           : width < 300 ? "fight/skillName/bg3.png"
                         : "fight/skillName/bg1.png";
}

// Over `head`, or under the words that are being said there.
Vec2 clearOfWords(Vec2 head, Size name) {
    for (const TFighter* speaker : TFighter::all()) {
        const Rect words = speaker->marks.speechBox();
        // The name's upper edge ends up 14 under the bubble: with the bubble's lower edge at 400
        // and a name 40 high, the middle goes to 366. Later speakers are tested against the moved
        // place.
        if (words.intersects({head - name.center(), name})) head.y = words.y - kUnderWords - name.height / 2;
    }
    return head;
}

void addCards(Node::Tag tag, Vec2 position, const Value& entries, std::optional<int> current) {
    // The old row goes even if the message names no current place, which leaves this side empty.
    combat().skilllayer->removeChild(tag);
    Node& row = *combat().skilllayer->add(make(), 0, tag);
    row.setPosition(position);
    for (int place = -1; const Value& entry : entries.items()) {
        // The place is counted before incomplete entries are skipped, so they leave a gap and the
        // cards after them still match `current`. With `current` at 2, places 0 and 1 show "lock"
        // and place 2 shows "cansel".
        if (!current || ++place == kMostCards) break;
        if (!entry.has("name") || !entry.has("body")) continue;
        Widget& card = *row.add(requireLayout("PetIconCircle2"));
        card.setPosition(float(place) * card.width(), 0);
        card.find<Widget>("nick")->setText(entry["name"].toText());
        card.find<ImageView>("icon")->load(portraitPath(entry["body"].toInt64(), kCardPortrait));
        card.find("cansel")->setVisible(place == current);
        card.find("lock")->setVisible(place < current);
    }
}

}  // namespace

void ShowSkillName(int side, int64_t nameid) {
    const Ref<Sprite> picture = namePicture(nameid);
    if (!picture) return;
    const bool own = side == MY_SIDE;
    const Size window = Director::windowSize();
    Sprite& banner = *combat().skilllayer->add(make<Sprite>(bannerFor(picture->width())), 0, "skillBanner");
    banner.add(picture)->setPosition(banner.size().center());
    banner.setPassesColorDown(true);
    banner.setFlippedX(!own);
    // It stands with its left edge on these places.
    banner.setPosition((own ? window.width - 270 : -kBannerStep) + banner.width() / 2, window.height - 150);
    banner.setScale(0.5f);
    // Two such steps are made. In a window 1136 wide the own banner's left edge goes from 866 to
    // 666 and then 466, the other side's from -200 to 0 and 200.
    const Action step = act::moveBy(0.3, {own ? -kBannerStep : kBannerStep, 0});
    banner.runAction(act::sequence({step.eased(ease::backOut), act::delay(0.8), step, act::removeSelf()}));
    // Runs beside the moves and takes the same 1.4 seconds, so the fade begins with the second
    // step and is over when the banner is removed. Change the times of both together.
    banner.runAction(act::sequence({act::scaleTo(0.2, 1), act::delay(0.9), act::fadeOut(0.3)}));
}

void ShowAtkSkillName(int index, int64_t nameid) {
    const TFighter* fighter = TFighter::Get(index);
    const Ref<Sprite> picture = fighter ? namePicture(nameid) : nullptr;
    if (!picture) return;
    const BodyRow* row = fighter->body.row();
    const Vec2 head = fighter->GetDefalutXY() + Vec2(0, row ? float(row->height) : kHeightWithoutRow);
    // Room is sought for the name at its largest, 1.6 times its size, although it starts at half
    // and settles at 1.
    picture->setPosition(clearOfWords(head, picture->size() * kGrown));
    picture->setScale(0.5f);
    picture->runAction(act::sequence({act::scaleTo(0.3, kGrown), act::delay(0.05), act::scaleTo(0.2, 1),
                                      act::delay(0.3), act::fadeOut(0.3), act::removeSelf()}));
    combat().skilllayer->add(picture, 0, "skillName");
}

void AddPetFightIcons(const Value& message) {
    if (!combat().skilllayer) return;
    const Size window = Director::windowSize();
    addCards(kLeftCardsTag, {50, 160}, message["left"], message["lpos"].maybeInt());
    addCards(kRightCardsTag, {window.width / 2 + 120, window.height - 190}, message["right"],
             message["rpos"].maybeInt());
}

void s2c_TDNextFightInfo(const Value& message) {
    // A message without pwin is ignored; otherwise its value picks the picture, 1 giving
    // tipswin1.png.
    const auto pwin = message["pwin"].maybeInt();
    if (!pwin || !combatUI().Layer) return;
    const Ref<Sprite> banner =
        KMResourceManager::getUiSprite(valueToString("res/newui/zuduifuben/tipswin", *pwin, ".png"));
    if (!banner) return;
    banner->setAnchor({0.5, 0.5});
    banner->setPosition(combatUI().Layer->size().center());
    banner->setScale(0.5f);
    banner->runAction(act::sequence({act::scaleTo(1, 1), act::fadeOut(1), act::removeSelf()}));
    combatUI().Layer->add(banner, 0, "dungeonVerdict");
}

}  // namespace vuro::TCombatUI
