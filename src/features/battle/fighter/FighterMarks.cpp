#include "features/battle/fighter/FighterMarks.h"

#include "core/state/SafeArea.h"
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
constexpr float kCommands = 100, kKnockBack = 40;       // the former their column at the right edge
constexpr Size kFace{80, 95};                           // with the bars over it
constexpr float kFaceBelowCrown = 70;

// Of the others' faces, bars and words, and of itself by the screen's edge and the column of commands.
float hiddenBy(const TFighter& speaker, const Rect& words) {
    const auto shared = [&words](const Rect& box) {
        return words.intersection(box).width * words.intersection(box).height;
    };
    const float scale = startup().g_FightScale;
    const Size screen = Director::windowSize();
    const float right = screen.width - float(safeArea().g_RIGHT_EMPTY_WIDTH) - kCommands * scale;
    const float left = kKnockBack * scale;
    float sum = words.width * words.height - shared({left, 0, right - left, screen.height});
    for (const TFighter* other : TFighter::all()) {
        if (other == &speaker || other->life.deaddelete || !other->Sprite->isVisible()) continue;
        const Vec2 face(-kFace.width / 2, other->body.getObjectHeight() - kFaceBelowCrown);
        sum += shared({other->GetDefalutXY() + face * scale, kFace * scale}) + 2 * shared(other->marks.speechBox());
    }
    return sum;
}

// Over the speaker's head, as near to its middle as leaves the most faces free, and with the pointer above him. Of one
// whose head reaches the window's top it stands beside the face.
Ref<Node> makeBubble(std::string_view text, const BubbleStyle& style, const TFighter& speaker) {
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

    const float scale = startup().g_FightScale, height = speaker.body.getObjectHeight();
    const Size room = Director::windowSize() * (1 / scale);
    const Vec2 feet = speaker.GetDefalutXY() / scale;
    const float wished = height + (used.height + 20) / 2, highest = room.height - kTopBar - feet.y - half.y;
    const bool isBeside = wished - highest > kMostHidden;
    std::vector<Vec2> places;  // the nearest first
    if (isBeside) {
        const float inwards = feet.x < room.width / 2 ? 1 : -1;
        for (const float side : {inwards, -inwards})
            places.emplace_back(side * (height * kBesideHead + half.x), highest - kPrompt);
    } else {
        for (const float share : {0.f, 0.25f, -0.25f, 0.5f, -0.5f, 0.8f, -0.8f})
            places.emplace_back(share * half.x, std::min(wished, highest));
    }
    const Vec2 place = *std::ranges::min_element(places, {}, [&](Vec2 centre) {
        return hiddenBy(speaker, {(feet + centre - half) * scale, frame * scale});
    });
    bubble->setPosition(place);
    Node& pointer = *bubble->add(make<Sprite>(style.image("ding_b")));
    const float side = place.x > 0 ? 1 : -1;
    pointer.setPosition(isBeside ? Vec2(-side * (half.x + 3), 0) : Vec2(8 - place.x, -half.y - 3));
    if (isBeside) pointer.setRotation(side * 90);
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
    const auto talk = makeBubble(text, BubbleStyle(chatLine.value_or(BubbleChoice{})), fighter_);
    fighter_.Sprite->add(talk, kMarkOrder, kTalkTag)
        ->runAction(act::sequence({act::delay(seconds.value_or(kTalkSeconds)), act::removeSelf()}));
}

Rect FighterMarks::speechBox() const {
    const Node* talk = fighter_.Sprite->child(kTalkTag);
    return talk ? talk->find(kFrame)->worldBox() : Rect();
}

}  // namespace vuro
