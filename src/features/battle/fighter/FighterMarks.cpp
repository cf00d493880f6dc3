#include "features/battle/fighter/FighterMarks.h"

#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/sprite/NineSlice.h"
#include "engine/widget/Label.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"
#include "features/chat/ChatLines.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

constexpr int kMarkOrder = TFighter::kFrontOrder + 2;
constexpr int kJiHuoEffect = 111530, kEntranceEffect = 200161;
constexpr float kTextWidth = 290, kLineSpace = 10, kTallestText = 360;
constexpr double kTalkSeconds = 5;
constexpr char kFrame[] = "frame";
constexpr float kTopBar = 104;                          // where the role's own numbers cover the field
constexpr float kPrompt = 34;                           // the line below it that asks for a target
constexpr float kMostHidden = 20, kBesideHead = 0.26f;  // the latter a share of the speaker's height

// Over a head at `height`, and moved into the window, with its pointer left over the speaker at `home`. Of one whose
// head reaches the window's top it stands beside the face.
Ref<Node> makeBubble(std::string_view text, const BubbleStyle& style, Vec2 home, float height) {
    const auto words = CreateRichItem(kTextWidth, 0, style.markup(text, 1), {kLineSpace});
    const Size used{std::min(kTextWidth - words->getLeftSpaceWidth(), kTextWidth),
                    std::min(words->height(), kTallestText)};
    const Size frame{std::max(used.width + 20, 53.f), std::max(used.height + 10, 44.f)};
    const Vec2 half = frame.center();

    const auto bubble = make();
    bubble->add(make<NineSlice>(style.image("ding_a"), Rect{25, 22, 1, 1}), 0, kFrame)->setSize(frame);
    Node* window = bubble->add(make(used));
    window->setClipping(words->height() > used.height);
    window->setPosition(-used.center());
    window->add(words)->setY(used.height - words->height());
    style.addOrnaments(*bubble, {-half.x - 15, half.y + 15}, {half.x + 5, -half.y - 5});

    const Size screen = Director::windowSize();
    const float top = screen.height - kTopBar * startup().g_FightScale;
    const float wished = height + (used.height + 20) / 2, highest = top - home.y - half.y;
    Node& pointer = *bubble->add(make<Sprite>(style.image("ding_b")));
    if (wished - highest > kMostHidden) {
        const float side = home.x < screen.width / 2 ? 1 : -1;
        pointer.setPosition(-side * (half.x + 3), 0);
        pointer.setRotation(side * 90);
        bubble->setPosition(side * (height * kBesideHead + half.x), highest - kPrompt * startup().g_FightScale);
        return bubble;
    }
    const float dx = home.x < half.x ? half.x - home.x : std::min(screen.width - home.x - half.x, 0.f);
    pointer.setPosition(8 - dx, -half.y - 3);
    bubble->setPosition(dx, std::min(wished, highest));
    return bubble;
}

void copyToChat(const TFighter& speaker, std::string_view text) {
    ChatLines::getInstance().addMsgData({
        .type = std::string(curChatChannel),
        .msg = std::string(text),
        .info = ChatSender{.name = speaker.Name, .job = static_cast<int>(speaker.body.oldbody)},
    });
}

}  // namespace

void FighterMarks::SetCommand(std::string_view text) {
    Node& holder = *fighter_.Sprite;
    if (text.empty()) {
        holder.removeChild(kCommandTag);
        return holder.removeChild(kCommandTextTag);
    }
    if (auto* label = holder.child<Label>(kCommandTextTag)) return label->setText(text);
    if (const auto back = KMResourceManager::getUiSprite("newui/base/bg_zhihui.png")) {
        holder.add(back, kMarkOrder, kCommandTag)->setY(50);
    }
    Label* label = holder.add(make<Label>(text, 25, Color{247, 255, 106}), kMarkOrder, kCommandTextTag);
    label->setShadow(kBlack);
    label->setY(52);
}

Node* FighterMarks::addTargetImage(Node::Tag tag) {
    fighter_.Sprite->removeChild(tag);
    const auto image = KMResourceManager::getUiSprite("newui/pk/target.png");
    if (!image) return nullptr;
    image->setY(fighter_.body.getObjectHeight());
    return fighter_.Sprite->add(image, kMarkOrder, tag);
}

void FighterMarks::showSelect() {
    if (Node* flash = addTargetImage(kSelectTag)) flash->runAction(act::sequence({act::delay(1), act::removeSelf()}));
}

Node* FighterMarks::showBtnSelect(bool remove) {
    if (!remove) return addTargetImage(kChooserTag);
    fighter_.Sprite->removeChild(kChooserTag);
    return nullptr;
}

void FighterMarks::showJiHuoSelect(bool remove) {
    Node& holder = fighter_.auraSprite;  // which the fallen don't show
    holder.removeChild(kJiHuoTag);
    if (remove) return;
    const auto mark = makeEffect(kJiHuoEffect, SetResAnimation(kJiHuoEffect, fighter_.nDir), true);
    holder.add(mark, kMarkOrder, kJiHuoTag)->setY(136);
}

bool FighterMarks::showsJiHuo() const { return fighter_.auraSprite.find(kJiHuoTag) != nullptr; }

void FighterMarks::setTarget(std::optional<int> marker) {
    fighter_.effectbgSprite.removeChild(kTargetTag);
    if (!marker) return;
    if (const auto image = KMResourceManager::getUiSprite(valueToString("newui/fight/target", *marker, ".png"))) {
        fighter_.effectbgSprite.add(image, 0, kTargetTag);
    }
}

void FighterMarks::ShowAddFightEffect() {
    if (!combat().Layer) return;
    const AnimationResult animation = SetResAnimation(kEntranceEffect, fighter_.nDir);
    const Vec2 home = fighter_.GetDefalutXY();
    Node* effect = combat().Layer->add(makeEffect(kEntranceEffect, animation), Actor::convertXYToZ(home));
    effect->setScale(1.6f);
    effect->setPosition(home);
    fighter_.after(0.3 * animation.totalTime, [this] { fighter_.Sprite->setVisible(true); });
}

void FighterMarks::setTalkInfo(std::string_view text, std::optional<BubbleChoice> chatLine,
                               std::optional<double> seconds) {
    fighter_.Sprite->removeChild(kTalkTag);
    if (!chatLine) copyToChat(fighter_, text);
    const auto talk = makeBubble(text, BubbleStyle(chatLine.value_or(BubbleChoice{})), fighter_.GetDefalutXY(),
                                 fighter_.body.getObjectHeight());
    fighter_.Sprite->add(talk, kMarkOrder, kTalkTag)
        ->runAction(act::sequence({act::delay(seconds.value_or(kTalkSeconds)), act::removeSelf()}));
}

Rect FighterMarks::speechBox() const {
    const Node* talk = fighter_.Sprite->child(kTalkTag);
    return talk ? talk->find(kFrame)->worldBox() : Rect();
}

}  // namespace vuro
