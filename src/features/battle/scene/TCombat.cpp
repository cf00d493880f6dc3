#include "features/battle/scene/TCombat.h"

#include <algorithm>
#include <array>

#include "config/world/maps/MapInfoConf.h"
#include "core/audio/AudioMananger.h"
#include "core/constants/DrawOrder.h"
#include "core/state/GlobalValues.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/sprite/ParticleSystem.h"
#include "engine/sprite/Sprite.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/records/Actor.h"
#include "ui/scene/GameScene.h"
#include "world/ObjectInitCache.h"
#include "world/map/MapManager.h"

namespace vuro::TCombat {

namespace {

namespace RoleXYPos {

// From the window's centre, in design pixels.
using Side = std::array<Vec2, 16>;
// clang-format off
constexpr Side kOwnSlots = {{
    {365, -177}, {224, -152}, {274, -236}, {103, -238}, {456, -118}, {336, -69}, {91, -99}, {-2, -161},
    {195, -39}, {-10, -312}, {-95, -229}, {448, 7}, {285, 26}, {-191, -293}, {382, 90}, {485, -224}}};
constexpr Side kOtherSlots = {{
    {-383, 69}, {-283, 14}, {-262, 149}, {-186, 80}, {-506, -13}, {-382, -52}, {-134, -5}, {-45, 55},
    {-223, -64}, {-89, 145}, {43, 114}, {-480, -117}, {-311, -123}, {131, 173}, {-401, -183}, {-492, 123}}};
// clang-format on

}  // namespace RoleXYPos

constexpr char kGround[] = "godui/fight/fightbg.png";
constexpr int kBackEffectsOrder = -200;
constexpr double kTickSeconds = 0.1;
constexpr Node::Tag kShakeTag = 1901001;
constexpr float kShakeReach = 10;  // the ground is that much larger than the window on each side

// The light in which a map's fights are seen, where it isn't broad day.
constexpr std::pair<std::string_view, Color> kLights[] = {
    {"donghai", {255, 238, 205}},  {"guanwai", {255, 226, 184}},        {"kezhan", {196, 164, 140}},
    {"minju", {196, 164, 140}},    {"shilian", {150, 156, 196}},        {"taoyuan", {255, 210, 216}},
    {"xiqishan", {255, 214, 150}}, {"zhuxianjianzhen", {118, 122, 168}}};

Color lightOfMap() {
    const MapRow* map = MapInfoConf::getMapInfoDataById(MapManager::mMapId);
    const auto light = std::ranges::find(kLights, map ? map->mapkey : "", &std::pair<std::string_view, Color>::first);
    return light == std::end(kLights) ? kWhite : light->second;
}

Vec2 windowCentre() { return {Director::windowSize().width / 2, Director::windowSize().height / 2}; }

Node& addLayer(Node& parent, Ref<Node>& layer, int order, int depth) {
    layer = make();
    layer->setDepth(static_cast<float>(depth));
    return *parent.add(layer, order);
}

void addGround(Node& layer) {
    Sprite& ground = *layer.add(make<Sprite>(kGround), KMZ_MAP_ZORDER, "bg");
    ground.setAnchor({0.5f, 0.5f});
    ground.setPosition(windowCentre());
    ground.setTint(lightOfMap());
    const Size window = Director::windowSize();
    if (startup().g_Scale >= 1) {
        ground.setScale((window.width + 2 * kShakeReach) / ground.width(),
                        (window.height + 2 * kShakeReach) / ground.height());
    }
    if (const auto petals = ParticleSystem::load("res/particle/map/battlefield.plist"))
        ground.add(petals)->setPosition(ground.width() / 2 - 60, ground.height() + 20);
}

}  // namespace

void preloadGround() {
    const PreloadRow ground[] = {{.loadpath = kGround}};
    ObjectInitCache::loadCache(ground);
}

void buildScene() {
    CombatState& state = combat();
    Node& parent = sceneLayer(Layer::FightLayer);
    Node& field = addLayer(parent, state.Layer, 0, 0);
    addGround(field);
    addLayer(field, state.bgLayer, kBackEffectsOrder, KMZ_FIGHTBG_ZORDER);
    addLayer(addLayer(parent, state.uiLayer, KMZ_SPECIALUI_ZORDER, KMZ_SPECIALUI_ZORDER), state.skilllayer, 0, 0);
    field.add(make(), 0, "combatactrunnode")
        ->runAction(act::forever(act::sequence({act::delay(kTickSeconds), act::call(Actor::Tick)})));
    setRate(state.Rate);
    AudioMananger::getInstance().playMusic("res/sound/KMMusicFighting.mp3");
}

void removeScene() {
    CombatState& state = combat();
    Actor::Clear();
    for (Ref<Node>* layer : {&state.skilllayer, &state.bgLayer, &state.Layer, &state.uiLayer}) {
        if (*layer) (*layer)->remove();
        layer->reset();
    }
}

void setRate(double rate) {
    CombatState& state = combat();
    if (rate > 0) state.Rate = rate;
    if (!state.Layer) return;
    for (Node* layer : {state.Layer.get(), state.uiLayer.get()})
        layer->setTimeScale(static_cast<float>(1 / state.Rate));
}

Vec2 GetXYByPos(int slot) {
    const bool other = slot > kOtherSideSlots;
    const int place = other ? slot - kOtherSideSlots : slot;
    if (!combat().Layer || place < 1 || place > std::ssize(RoleXYPos::kOwnSlots)) return {};
    return (other ? RoleXYPos::kOtherSlots : RoleXYPos::kOwnSlots)[place - 1] * startup().g_Scale + windowCentre();
}

void shakeScreen() {
    if (!g_globalValues.bShowShake) return;
    GameScene& scene = GameScene::Instance();
    static const Vec2 mBasePos = scene.position();
    std::vector<Action> moves;
    for (const Vec2 way : {Vec2{-1, 1}, Vec2{1, -1}, Vec2{1, 1}, Vec2{-1, -1}, Vec2{}})
        moves.push_back(act::moveTo(0.05, mBasePos + way * kShakeReach));
    scene.stopActionsByTag(kShakeTag);
    scene.runAction(act::sequence(std::move(moves)), kShakeTag);
}

}  // namespace vuro::TCombat
