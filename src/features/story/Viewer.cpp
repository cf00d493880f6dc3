/*
 * Offers waiting stories through a dark, pulsing veil that starts the first playable one when
 * touched. callViewer() can be called at any change of circumstances: it puts the veil up, leaves
 * it or takes it down to match the present state. The queue itself is in Unseen, and the veil is
 * held only by a weak pointer.
 */
#include "features/story/Viewer.h"

#include "core/state/FightState.h"
#include "engine/Director.h"
#include "engine/io/Files.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/widget/Label.h"
#include "engine/widget/Panel.h"
#include "features/story/StoryScript.h"
#include "features/story/Unseen.h"
#include "features/story/stage.h"
#include "ui/list/TableViewWrap.h"
#include "ui/scene/GameScene.h"
#include "world/map/MapClass.h"
#include "world/registry/ObjectMng.h"
#include "world/walk/OwnWalk.h"

namespace vuro::stage {

namespace {

constexpr Color kVeil{0, 0, 0, 150}, kInvitation{255, 240, 200};
constexpr float kTextSize = 30, kTextY = 178;  // between the chat and what tells of a gain in power
constexpr double kFadeSeconds = 0.8;
constexpr int kFaintest = 130;

Weak<Node> shown;

void startNext() {
    dismissViewer();
    // ids() returns a copy, so taking a damaged story out doesn't disturb the loop. It ends with
    // the first story that starts.
    for (const int64_t id : Unseen::ids()) {
        if (init(id)) return;
        Unseen::remove(id);  // its script is damaged
    }
}

}  // namespace

bool awaitViewer(int64_t id) {
    if (!Files::exists(StoryScript::pathOf(id))) return false;
    Unseen::append(id);
    callViewer();
    // True means that the story is queued; the veil may have to wait until the player is free.
    return true;
}

void callViewer() {
    // An instance has its own time, a member goes where his leader goes, and a story might lead elsewhere.
    const bool isFree = !fightState().inFight && checkIsNormalMap() && !ObjectMng::meIsMember();
    if (!isFree || g_ShowStage || ObjectMng::m_selfOid == 0 || Unseen::ids().empty()) return dismissViewer();
    if (shown) return;
    const Size window = Director::windowSize();
    Panel* const veil = sceneLayer(Layer::HomeLayer).add(make<Panel>(), 1, "storyVeil");
    shown = veil;
    veil->setAnchor({});
    veil->setSize(window);
    veil->setTouchEnabled(true);
    veil->onClick(startNext);
    veil->add(make<ColorLayer>(kVeil, window));
    Label* const text = veil->add(CreateShawdowStr("点击屏幕，继续剧情", kTextSize, kInvitation));
    text->setPosition(window.width / 2, kTextY);
    text->runAction(act::forever(act::sequence({act::fadeTo(kFadeSeconds, kFaintest), act::fadeIn(kFadeSeconds)})));
}

bool awaitsViewer() { return shown; }

void dismissViewer() {
    if (shown) shown->remove();
}

}  // namespace vuro::stage
