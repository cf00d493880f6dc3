/*
 * Builds, finds and takes down what a story shows. The constructor lays a stage layer over the
 * window, then a main background on it, then the script's pictures on that; figures and further
 * pictures follow while the story runs. Names lead to weak references, so the set keeps no removed
 * node alive and finds null for it. Figures are also listed apart from their names, which lets
 * strike() dismiss them all at the end.
 */
#include "features/story/StageSet.h"

#include "core/constants/Screen.h"
#include "engine/Director.h"
#include "engine/anim/KMAnimationSpine.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/sprite/Sprite.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "features/story/Operations.h"
#include "ui/figure/EquipShapes.h"
#include "ui/scene/GameScene.h"
#include "world/fly/FlyManager.h"
#include "world/looks/NameLabel.h"
#include "world/looks/ObjectRiding.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"
#include "world/registry/Outfit.h"
#include "world/registry/UIObjects.h"

namespace vuro {

namespace {

// Negative, so that a background put in later still lies behind the figures already there.
constexpr int kBehindTheCast = -100;
constexpr Color kNight{8, 14, 56, 150};

// Overwrites body, hair and name from the script, and the weapon if the player holds one. A body
// is set even without a player object, which addActor relies on.
void takeOwnLook(StoryActor& actor) {
    const BaseObject* me = ObjectManager::getSelfObject();
    const int body = me ? ObjectManager::myBody() : ObjectMng::mDefNpcBodyId;
    actor.shape.body = body;
    actor.shape.hair = Outfit::partId(GetHairDressByBody(body, ObjectManager::myPMClothes()).hair);
    if (me && me->weaponbody > 0) actor.shape.weapon = me->weaponbody;
    actor.cname = ObjectManager::myName();
}

BaseObject* createFigure(Node& bgLayer, int body) {
    if (SceneManager::getInstance().m_ulSceneType != kDrawInCutScene) {
        BaseObject* figure = ObjectMng::createUIObject(&bgLayer, body, {.async = true, .noClip = true});
        BaseObject::setUIObject(figure);
        return figure;
    }
    // This figure isn't given the stage layer as a parent, so taking down that layer doesn't
    // remove it; dismissCast() has to.
    BaseObject* figure = ObjectMng::createObject(body);
    if (!figure) return nullptr;
    figure->m_ulDrawSceneType = kDrawInCutScene;
    figure->mRealBodyId = body;
    return figure;
}

// The first source named wins: spine, then image, then pg2. A skeleton that can't be loaded gives
// null, without a try at the others.
Ref<Node> pictureNode(const StoryPicture& picture) {
    if (!picture.spine.empty()) {
        const auto skeleton = KMAnimationSpine::createWithJsonFile(picture.spine + ".json", picture.spine + ".atlas");
        if (skeleton && !picture.ani.empty()) skeleton->setAnimation(picture.ani, true);
        return skeleton;
    }
    if (!picture.image.empty()) return make<Sprite>(picture.image);
    if (picture.pg2.empty()) return nullptr;
    const Ref<KMBaseObject> animation = KMObject::createUIObject();
    return animation->SetAnimationInfo(picture.pg2) ? animation : nullptr;
}

void showMapSky(bool show) { FlyManager::showMapSky(show, true); }

}  // namespace

float pictureScale() { return std::min(1.f, Director::windowSize().width / g_BASE_WIDTH); }

// In a window of 960 by 640 the scale is 0.75, so an offset of (400, 0) lands at (780, 320).
Vec2 fromMiddle(Vec2 offset) {
    const Size window = Director::windowSize();
    return Vec2(window.width / 2, window.height / 2) + offset * pictureScale();
}

Vec2 overPicture(Vec2 place) { return {fromMiddle({place.x - g_BASE_WIDTH / 2, 0}).x, place.y}; }

Ref<Node> buildPicture(const StoryPicture& picture) {
    const Ref<Node> node = pictureNode(picture);
    if (!node) return nullptr;
    node->setAnchor(picture.ap.value_or(Vec2()));
    node->setPosition(fromMiddle(picture.xy.value_or(Vec2())));
    node->setScale(picture.scale.value_or(1) * pictureScale());
    showAfter(*node, picture.showTime);
    return node;
}

// Without a positive time the node's visibility is left as it is.
void showAfter(Node& node, std::optional<double> seconds) {
    if (!seconds || *seconds <= 0) return;
    node.setVisible(false);
    node.runAction(act::sequence({act::delay(*seconds), act::show()}));
}

// The container is a layer over the whole window also where it holds a picture, so that offsets mean the same in both.
StageSet::StageSet(const StoryScript& script) : bgLayer_(make<Node>(Director::windowSize())) {
    sceneLayer(Layer::WinLayer2).add(bgLayer_, 0, "stage");
    const Ref<Node> backdrop = script.mainBG ? buildPicture(*script.mainBG) : nullptr;
    if (backdrop) {  // it has to cover a narrow window too
        backdrop->setScale(script.mainBG->scale.value_or(1));
        // Dividing by the scale cancels the one inside fromMiddle: at 0.75 an offset of 100 stays
        // 100 pixels, in keeping with the unshrunk picture.
        backdrop->setPosition(fromMiddle(script.mainBG->xy.value_or(Vec2()) * (1 / pictureScale())));
    }
    // Needed also when there is no backdrop: it creates the container that the next line
    // dereferences.
    replaceMainBG(backdrop);
    for (const auto& [name, picture] : script.pictures) addPicture(*mainBG_, name, picture);
}

// Pictures laid on the old background go with it. The new container is made even for null, so
// mainBG() has something to return.
void StageSet::replaceMainBG(const Ref<Node>& picture) {
    if (mainBG_) mainBG_->remove();
    mainBG_ = bgLayer_->add(make<Node>(bgLayer_->size()), kBehindTheCast, "mainBG");
    if (picture) mainBG_->addInner(picture);
}

// "stage" and "mainBG" are taken before the entered names, so an actor entered under one of them
// isn't reached. A node that still exists but has no parent, or whose object is destroyed, counts
// as gone.
Node* StageSet::find(std::string_view name) const {
    if (name == "stage") return bgLayer_.get();
    const auto found = actors_.find(name);
    Node* const node = name == "mainBG" ? mainBG_.get() : found != actors_.end() ? found->second.get() : nullptr;
    const BaseObject* const object = BaseObject::of(node);
    return node && node->parent() && !(object && object->isDestroyed()) ? node : nullptr;
}

// A name used again passes to the newer node; the older one stays on the screen but can't be found
// by it.
void StageSet::enter(const std::string& name, Node& node) {
    if (!name.empty()) actors_[name] = &node;
}

void StageSet::fallNight() {
    const Size map{float(SceneManager::GetMapWidth()), float(SceneManager::GetMapHeight())};
    night_ = DRObjectManager::getInstance().add(make<ColorLayer>(kNight, map), kNightOrder);
    raiseNames(true);
}

void StageSet::addActor(const std::string& name, StoryActor actor) {
    // Has to come before createFigure: value() throws without a body, and the main actor's script
    // entry may lack one.
    if (name == kMainActor) takeOwnLook(actor);
    BaseObject* const figure = createFigure(*bgLayer_, actor.shape.body.value());
    if (!figure) return;
    cast_.emplace_back(figure);
    enter(name, *figure);
    stage::applyShape(*figure, actor);
    showAfter(*figure, actor.showTime);
}

std::vector<BaseObject*> StageSet::cast() const {
    std::vector<BaseObject*> standing;
    for (BaseObject* figure : cast_) {
        if (figure && !figure->isDestroyed()) standing.push_back(figure);
    }
    return standing;
}

void StageSet::addPicture(Node& parent, const std::string& name, const StoryPicture& picture) {
    if (const Ref<Node> node = buildPicture(picture)) enter(name, *parent.add(node));
}

void StageSet::setFlying(bool flying) {
    fly_ = flying;
    showMapSky(flying);
    for (BaseObject* figure : cast()) {
        // Hidden figures don't take off, but landing includes them, so one hidden during the
        // flight comes down too.
        if (flying && !figure->isVisible()) continue;
        figure->riding().setObjectFly(flying, false);
        figure->riding().ChangeShape();
    }
}

void StageSet::dismissCast() {
    // cast() returns a list of its own without destroyed figures, so those dismissed by an earlier
    // step aren't destroyed again.
    for (BaseObject* figure : cast()) ObjectMng::destroyObject(figure);
}

void StageSet::strike() {
    // Only a story that flew touches the sky, and it leaves it as the player's own flight needs
    // it.
    if (std::exchange(fly_, false)) showMapSky(ObjectMng::isSelfFlying());
    dismissCast();
    if (night_) night_->remove();
    raiseNames(false);
    bgLayer_->remove();
}

}  // namespace vuro
