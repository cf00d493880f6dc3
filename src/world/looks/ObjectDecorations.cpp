/*
 * Keeps the texts under an object and the marks over its head as tagged children of that object.
 * The texts go through setLabel, which reuses a label already there. The marks go through
 * addOverHead, which replaces the child with the same tag and then has placeOverHead stack the
 * marks anew from the head upwards. Whatever changes a mark's presence or the figure's height must
 * therefore end in placeOverHead, as the body and scale callbacks do.
 */
#include "world/looks/ObjectDecorations.h"

#include "base/Text.h"
#include "config/names/Vocabulary.h"
#include "config/rewards/TitleConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/NodeTags.h"
#include "core/func/Times.h"
#include "core/state/CrossServer.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "ui/text/PlayerStatus.h"
#include "world/looks/BubbleAnchor.h"
#include "world/looks/NameLabel.h"
#include "world/looks/ObjectEffects.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr float kFontSize = 23;
constexpr Color kNpcNameColor{255, 255, 0}, kFriendlyNameColor{0, 255, 0}, kTitleColor{44, 195, 244},
    kOwnerColor{219, 96, 247}, kPlainColor{249, 238, 211};
constexpr Vec2 kNamePlace{0, -22}, kSecondLinePlace{0, -45};
constexpr float kUsualTop = 160, kImageBaseAtUsualTop = 115;
constexpr int kLeaderEffect = 1229;

// Dark all round: a shadow to one side doesn't lift green letters off grass.
Ref<Label> outlined(const Ref<Label>& label, Color color) {
    label->setColor(color);
    label->setOutline({18, 18, 18, 235}, 2);
    return label;
}

void addCaption(Node& holder, std::string_view text) {
    holder.add(outlined(make<Label>(text, kFontSize), kTitleColor), 100)->setY(15);
}

// The quality matters for a summoner only; one without a colour of its own falls back to
// kPlainColor.
Color nameColorOf(const BaseObject& object, int quality) {
    if (object.m_iObjType == EObjectType_Npc) return kNpcNameColor;
    if (object.m_iObjType == EObjectType_Summoner) return Func::getColorByQuality(quality).value_or(kPlainColor);
    return ObjectDecorations::kPlayerNameColor;
}

bool isInCrossServerBrawl() {
    return crossServer().g_KUAFU_SEV && MapManager::mapInfo && MapManager::mapInfo->typeinfo == kBrawlPlay;
}

void addProtectionIcon(Node& score, int64_t until) {
    Node* icon = score.add(make<ImageView>("godui/pet/petType102.png"));
    const float captionEdge = score.children().back()->width() / 2;
    // At least 60 to the left, and farther when the half widths need it: 70 and 15 give -85.
    icon->setPosition(-std::max(60.f, captionEdge + icon->width() / 2), 15);
    // Tested once a second, so the icon can outlast the protection by about that long.
    const auto check = [icon, until] {
        if (Func::getCurServerTime() >= until) icon->remove();
    };
    icon->runAction(act::forever(act::sequence({act::delay(1), act::call(check)})));
}

// A missing mark counts as height 0, so callers can compute places without testing for it first.
float heightOf(const Node* mark) { return mark ? mark->height() : 0; }

// Each mark has its own place, and moves up from there when another is in its way.
class MarkStack {
public:
    MarkStack(const Node& object, Vec2 head) : object_(object), head_(head) {}

    // The mark reaches `below` and `above` from its position.
    void place(Node::Tag tag, float overHead, float below, float above) {
        place(object_.child(tag), overHead, below, above);
    }
    void place(Node* mark, float overHead, float below, float above) {
        if (!mark) return;
        // A mark gets the height it wishes unless the marks below reach into it. With a title
        // effect up to 42, the leader mark wants 50 and needs 42 + 6 = 48, so it stands at 50 and
        // fills up to 104; a status icon then goes to 104 + 16 = 120 instead of 50.
        const float y = std::max(overHead, used_ + below);
        mark->setPosition(head_ + Vec2(0, y));
        used_ = y + above;
    }

private:
    const Node& object_;
    Vec2 head_;
    float used_ = 0;
};

}  // namespace

ObjectDecorations& BaseObject::decorations() { return component<ObjectDecorations>(); }

std::optional<TitleRecord> TitleRecord::read(const Value& record) {
    if (!record.isTable()) return std::nullopt;
    return TitleRecord{record["1"].toInt(), record["2"].toText(), record["4"].toInt()};
}

// The colour and place count only for a new label. An existing one just gets the new text, so a
// colour from setNameColor or an offset from setObjNameOffset survives a change of name.
Label& ObjectDecorations::setLabel(Node::Tag tag, std::string_view text, Color color) {
    if (Label* label = object_.child<Label>(tag)) {
        label->setText(text);
        return *label;
    }
    const auto label = outlined(make<NameLabel>(object_, text, kFontSize), color);
    label->setTag(tag);
    label->setPosition(object_.drawOffset() + (tag == NICKNAME_TAG ? kNamePlace : kSecondLinePlace));
    object_.addObjectChildNode(label, tag == NICKNAME_TAG);
    return *label;
}

void ObjectDecorations::setObjName(std::string_view name, std::optional<Color> color) {
    Label& label = setLabel(NICKNAME_TAG, name, nameColorOf(object_, m_iQuality));
    // A colour given explicitly is set here, as setLabel would not apply it to a label that
    // already exists.
    if (color) label.setColor(*color);
    object_.mShowName = std::string(name);
}

void ObjectDecorations::setNameColor(int code) {
    nameNc = code;
    if (Label* label = object_.child<Label>(NICKNAME_TAG)) {
        label->setColor(code == 1 ? kHostileNameColor : code == 2 ? kFriendlyNameColor : kPlayerNameColor);
    }
}

// Moves an existing label only, so the name has to be set first.
void ObjectDecorations::setObjNameOffset(int npcId) {
    const NpcRow* row = NpcInfoConf::getDataById(npcId);
    Node* label = object_.child(NICKNAME_TAG);
    if (label && row && row->labelOffset()) label->setPosition(object_.drawOffset() + *row->labelOffset());
}

void ObjectDecorations::setObjOwnerName(std::string_view owner) {
    if (!owner.empty()) setLabel(OWNERNAME_TAG, std::string(owner) + "的星将", kOwnerColor);
}

// An empty name is not the same as none: it keeps the label with an empty text, while nullopt
// removes it.
void ObjectDecorations::setFacName(const std::optional<std::string>& guild) {
    object_.mFacName = guild.value_or("");
    if (!guild) return object_.removeChild(FACNAME_TAG);
    setLabel(FACNAME_TAG, *guild, kTitleColor);
}

void ObjectDecorations::setTitleInfo(const std::optional<TitleRecord>& title) {
    // No record, a negative id or a brawl leaves the shown title as it is; id 0 goes on and clears
    // it.
    if (!title || title->id < 0 || isInCrossServerBrawl()) return;
    titleId = title->id;
    mTitleName = titleId > 0 ? title->name : "";
    // Effect and plain text have different tags, so neither would replace the other; both are
    // removed before one is chosen.
    removeTitle();
    const titleConf::Row* row = titleConf::getInfoByName(titleId, mTitleName, title->subId);
    if (row && row->effectid > 0) {
        showTitleEffect(row->effectid, row->addtext == 1);
    } else if (!mTitleName.empty()) {
        setLabel(TITLENAME_TAG, mTitleName, kTitleColor);
    }
    // Needed for the plain text and for no title too: without the effect, markLift falls from 50
    // to 30 and the other marks move down.
    placeOverHead();
}

void ObjectDecorations::showTitleEffect(int effectId, bool withText) {
    Node& holder = addOverHead(make(), TITLENAME_TAGEFF);
    const auto effect = ObjectMng::createMagicObject(effectId);
    if (!effect) return;
    holder.add(effect);
    if (withText) addCaption(holder, mTitleName);
}

void ObjectDecorations::removeTitle() {
    object_.removeChild(TITLENAME_TAG);
    object_.removeChild(TITLENAME_TAGEFF);
}

bool ObjectDecorations::CheckIsTitle() const { return object_.child(TITLENAME_TAGEFF) != nullptr; }

void ObjectDecorations::setKuaFuDaLuanDouInfo(int wins, int losses, int64_t protectedUntil) {
    // The score takes the title's place. In a brawl setTitleInfo returns early, so a title doesn't
    // come back beside it.
    removeTitle();
    Node& score = addOverHead(make(), KFDLD_TAG);
    addCaption(score, strformat("%d胜%d负", wins, losses));
    if (protectedUntil > Func::getCurServerTime()) addProtectionIcon(score, protectedUntil);
}

void ObjectDecorations::showHeadImg(std::string_view path) {
    const auto mark = make<ImageView>();
    if (path.empty() || !mark->load(path)) return removeOverHead(HEADMG_TAG);
    // Anchored at its lower edge, because the stack reserves nothing below this mark and its full
    // height above.
    mark->setAnchor({0.5f, 0});
    addOverHead(mark, HEADMG_TAG);
}

void ObjectDecorations::setFunctionImg(std::optional<int> id) {
    if (!id) return;
    const auto image = *id ? KMResourceManager::getUiSprite(strformat("res/npcFunctionImg/%d.png", *id)) : nullptr;
    if (!image) return removeOverHead(FNIMG_TAG);
    // The image bobs inside a holder of its own size. The stack positions the holder, so
    // restacking and the animation don't overwrite each other's positions.
    const auto holder = make(image->size());
    holder->add(image);
    image->runAction(act::forever(act::sequence({act::moveTo(0.5, {0, 4}), act::moveTo(0.4, {0, -4})})));
    addOverHead(holder, FNIMG_TAG);
}

void ObjectDecorations::showPlayerStatus(int kind) {
    const auto status = make<PlayerStatus>();
    status->createImg(kind);
    addOverHead(status, STATUSICON_TAG, true);
}

void ObjectDecorations::removePlayerStatus() { removeOverHead(STATUSICON_TAG); }

void ObjectDecorations::SetLeaderFlag(std::optional<int> flag) {
    // A flag other than 1, such as 0, changes nothing; only the absence of a flag removes the
    // mark.
    if (flag && *flag != 1) return;
    const auto mark = flag ? ObjectMng::createMagicObject(kLeaderEffect) : nullptr;
    if (!mark) return removeOverHead(LEADER_TAG);
    addOverHead(mark, LEADER_TAG);
}

void ObjectDecorations::showChat(std::string_view text, double seconds, BubbleChoice choice) {
    // A new line replaces the bubble before it, through the shared tag. When the time is up the
    // bubble goes without restacking, which is enough since no mark stands above it.
    addOverHead(make<BubbleAnchor>(object_, make<ChatBubble>(text, choice)), TALK_TAG, true)
        .runAction(act::sequence({act::delay(seconds), act::removeSelf()}));
}

Node& ObjectDecorations::addOverHead(const Ref<Node>& node, Node::Tag tag, bool inFront) {
    // Removing first keeps one child for each tag. A reference returned for the earlier node must
    // not be used after this.
    object_.removeChild(tag);
    node->setTag(tag);
    object_.addObjectChildNode(node, inFront);
    placeOverHead();
    return *node;
}

void ObjectDecorations::removeOverHead(Node::Tag tag) {
    object_.removeChild(tag);
    placeOverHead();
}

// The order of the calls is the order of the stack from the bottom up, and absent marks take no
// room. Moving a line changes which mark gives way to which.
void ObjectDecorations::placeOverHead() {
    const float top = object_.getObjectTopPos();
    const float head = top * object_.getAnimationScale();
    const auto* riding = object_.findComponent<ObjectRiding>();
    const float mountLift = object_.GetBodyPartId(OBJECTBODY_MOUNT) > 0 || (riding && riding->isDriving()) ? 10 : 0;
    const float markLift = CheckIsTitle() ? 50 : 30;
    const float image = heightOf(object_.child(FNIMG_TAG));
    // Applies to a top of exactly 160; any other height is used as it is.
    const float imageBase = top == kUsualTop ? kImageBaseAtUsualTop : top;
    MarkStack stack(object_, object_.drawOffset() + Vec2(0, head));
    stack.place(TITLENAME_TAGEFF, mountLift, 0, 42);
    stack.place(KFDLD_TAG, mountLift, 0, 32);
    stack.place(HEADMG_TAG, 0, 0, heightOf(object_.child(HEADMG_TAG)));
    // Subtracting the scaled head makes the wish independent of the scale. With top 160, scale 1
    // and an image 60 high it is 115 + 60 - 160 = 15, but the lower half and the bob of 4 need 34,
    // so 34 is used.
    stack.place(FNIMG_TAG, imageBase + image - head, image / 2 + 4, image / 2 + 4);
    if (const auto* effects = object_.findComponent<ObjectEffects>()) {
        for (const int id : ObjectEffects::kMarkEffects) stack.place(effects->getEffect(id), 0, 0, 64);
    }
    stack.place(LEADER_TAG, markLift, 6, 54);
    stack.place(STATUSICON_TAG, markLift, 16, 24);
    stack.place(TALK_TAG, 0, 0, 0);
}

// Clears the remembered values only; the child nodes and m_iQuality are not touched here.
void ObjectDecorations::onReset() {
    nameNc = titleId = 0;
    mTitleName.clear();
}

}  // namespace vuro
