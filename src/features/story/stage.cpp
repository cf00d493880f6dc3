/*
 * Plays a story's steps one after another on a stage of its own and puts the game back afterwards.
 * init() loads the script and makes the Story that `showing` points to; initBG() then raises the
 * curtain at once or first travels to the story's map. play() runs steps until one asks for a wait
 * and is called again when that is over. All endings lead to finish(), which clears `showing`
 * before it cleans up, so code that calls out to others must expect the story to be gone when it
 * returns.
 */
#include "features/story/stage.h"

#include <charconv>

#include "base/Guard.h"
#include "base/Log.h"
#include "core/audio/AudioMananger.h"
#include "engine/io/Files.h"
#include "engine/scene/Away.h"
#include "engine/world/SceneManager.h"
#include "features/home/Home.h"
#include "features/story/Operations.h"
#include "features/story/SkipButton.h"
#include "features/story/Unseen.h"
#include "features/story/VideoPlayerUI.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/http/JournalHttp.h"
#include "ui/scene/GameScene.h"
#include "world/click/GuidedWalk.h"
#include "world/map/MapManager.h"
#include "world/map/MapMusic.h"
#include "world/registry/ObjectMng.h"

namespace vuro::stage {

namespace {

constexpr Node::Tag kMapWaitTag = 1502;
constexpr std::string_view kLeaving = "resetpos";  // the server puts the player elsewhere
constexpr int kByLink = 3, kOrdinaryMap = 1;
constexpr double kAfterVideo = 0.01;

// Every wait of a story is an action of its stage layer, and ends with that: none hangs on an actor, whom a map change
// may take away.
struct Story {
    // `set` is built from the member `data`, as `script` has been moved from by then; `data` must
    // therefore stay declared before `set`.
    Story(int64_t id, StoryScript script) : id(id), data(std::move(script)), set(data) {}

    const int64_t id;
    const StoryScript data;
    StageSet set;
    size_t playIndex = 0;
    int64_t bindViewOid = 0;
    bool hasTheMap = false, leavesTheMap = false, quit = false, mWaitVideo = false;
};

std::shared_ptr<Story> showing;

void tellJournal(int64_t id, int code) {
    JournalHttp::movieFakeFightLog(Value::table({{"movie_type", "movie"}, {"movie_id", id}, {"caozuo", code}}));
}

void showInterface(bool shown) {
    for (const Layer layer : {Layer::WinLayer, Layer::HomeLayer, Layer::TipsLayer}) setAway(sceneLayer(layer), !shown);
    sceneLayer(Layer::LoadingLayer).setVisible(shown);  // its time limit runs on
}

void play() {
    // This copy keeps the story alive while its own step may end it or start another; the
    // comparison with `showing` below notices either.
    const std::shared_ptr<Story> story = showing;
    while (story->playIndex < story->data.actions.size()) {
        const StoryStep& step = story->data.actions[story->playIndex++];
        // A step without a mapid counts as leaving too, since an empty optional differs from every
        // number.
        if (step.action == kLeaving && story->data.mapInfo && step.mapid != story->data.mapInfo->mapid)
            story->leavesTheMap = true;
        // Stays empty if the step throws, so the story goes on with the next step at once.
        Wait wait;
        guarded(valueToString(StoryScript::pathOf(story->id), ", step ", story->playIndex),
                [&] { wait = runAction(story->set, step); });
        if (story != showing) return;
        if (story->quit) break;
        if (wait) return void(story->set.bgLayer().after(*wait, play));
    }
    // With a video running, the story outlasts its last step and is ended by onVideoEnd().
    if (!story->mWaitVideo) finish();
}

void playLeftAction(Story& story) {
    // Starts at the first step not yet run and takes only those that move the player; everything
    // else would be mere show.
    for (const StoryStep& step : std::span(story.data.actions).subspan(story.playIndex)) {
        if (step.action == kLeaving) runAction(story.set, step);
    }
}

void onVideoEnd() {
    if (!showing) return;
    // This is called while the video page is closing, and finish() closes that page itself, so the
    // end waits for a later action. If finish() closed the page, `showing` is already empty and
    // nothing happens here.
    showing->set.bgLayer().after(kAfterVideo, skip);
}

void playVideo(const StoryStep& step) {
    showing->mWaitVideo = true;
    VideoPlayerUI::getInstance().playVideo(
        step.path, step.duration.value_or(0), [](const Value&, VideoPlayerUI::Result) { onVideoEnd(); }, {},
        &sceneLayer(Layer::WinLayer2));
}

// The player is on his way to the story's cell; on the same map the server's answer hasn't come yet.
StoryActor atStart(StoryActor actor, const StoryScript& script) {
    // With a story cell of (20, 35), an actor marked mepos is placed at (20, 35) instead of where
    // the player stands now. Without a cell the mark stays set for addActor().
    if (script.mapInfo && script.mapInfo->xy && std::exchange(actor.mepos, false)) actor.xy = script.mapInfo->xy;
    return actor;
}

void initActors(Story& story) {
    // Each actor is guarded separately, so one that fails doesn't keep the others off the stage.
    for (const auto& entry : story.data.actors)
        guarded("a cut-scene's actor", [&] { story.set.addActor(entry.first, atStart(entry.second, story.data)); });
}

void initTouch(Story& story) {
    blockTouches(story.set.bgLayer());
    if (!story.data.mapInfo || story.data.mapInfo->skip) addSkipButton(story.set.bgLayer(), skip);
}

void raiseCurtain() {
    showInterface(false);
    initActors(*showing);
    initTouch(*showing);
    const auto& map = showing->data.mapInfo;
    // Sent before play(), which may run through all steps and end the story before it returns.
    events().started(showing->id, map ? map->bulletColor : std::nullopt);
    play();
}

void takeTheMap(Story& story) {
    SceneManager& scene = SceneManager::getInstance();
    Home::hideStageHome();
    // Tells finish() that the view, the scene type and the home display have to be given back.
    story.hasTheMap = true;
    // Must be read before SetBindViewObject(0) below loosens the view, as giveTheMapBack()
    // restores it from here.
    story.bindViewOid = SceneManager::GetBindViewObjectId();
    scene.m_ulSceneType = kDrawInCutScene;
    // Their cells mean nothing on the map to which the last steps send the player.
    story.set.bgLayer().hold(MapManager::events().loaded.subscribe([&story] {
        if (MapManager::mMapId != story.data.mapInfo->mapid) story.set.dismissCast();
    }));
    if (story.data.mapInfo->night) story.set.fallNight();
    if (const std::optional<Vec2> cell = story.data.mapInfo->xy) {
        scene.SetBindViewObject(0);
        scene.SetViewPos(centerOf({int(cell->x), int(cell->y)}));
    }
}

void giveTheMapBack(const Story& story) {
    SceneManager& scene = SceneManager::getInstance();
    // The object that the view followed may have vanished during the story; the view then goes to
    // the player.
    scene.SetBindViewObject(KMBaseObject::getObject(story.bindViewOid) ? story.bindViewOid : ObjectMng::m_selfOid);
    scene.m_ulSceneType = 0;
    Home::showHome();
    if (!story.data.mapInfo->keepmusic) AudioMananger::getInstance().replayMusic(MapManager::getMapBgMusic());
}

void travel();

void onMapLoaded() {
    Story& story = *showing;
    if (MapManager::mMapId != story.data.mapInfo->mapid) return travel();  // an earlier switch was still under way
    story.set.bgLayer().stopActionsByTag(kMapWaitTag);
    MapManager::removeSwitchMapMask();  // the map just left would shine through the first scene
    takeTheMap(story);
    StoryTaskData::setTaskCallback();
    ObjectMng::objectStopMove(ObjectMng::getSelfObject());
    raiseCurtain();
}

void travel() {
    const StoryScript::MapInfo& map = *showing->data.mapInfo;
    MapManager::g_StageChangeMap_CallBack = onMapLoaded;
    if (map.xy) return askForPlace(map.mapid, *map.xy);
    if (map.mapid <= 0) return;
    NetSend(C2S_CHANGEMAP, Value::table({{"index", map.mapid}, {"dir", kByLink}, {"type", kOrdinaryMap}}));
}

void giveUp() {
    cclogex("stage: the map of story ", showing->id, " didn't come");
    // Ends as Played, so the story also leaves the list of unseen ones and isn't offered again.
    finish();
}

void initBG(Story& story) {
    const std::optional<StoryScript::MapInfo>& map = story.data.mapInfo;
    // A story with a picture as its background, or without a map, leaves the world's view alone,
    // and hasTheMap stays false.
    if (story.data.mainBG || !map) return raiseCurtain();
    if (map->mapid != MapManager::mMapId || MapManager::mLoadingMap) {
        story.set.bgLayer().after(kMapWaitSeconds, giveUp, kMapWaitTag);
        return travel();
    }
    // On the right map the story begins without waiting for the answer, which is why atStart()
    // fills in the cell.
    if (map->xy) askForPlace(map->mapid, *map->xy);
    takeTheMap(story);
    raiseCurtain();
}

}  // namespace

bool init(int64_t id) {
    cclogex("stageId", std::string(63, '-'), id);
    if (!Files::exists(StoryScript::pathOf(id))) {
        cclogex("stage: there is no ", StoryScript::pathOf(id));
        return false;
    }
    // Loaded before the running story is ended, so a damaged script leaves that one untouched.
    StoryScript script;
    if (!guarded("a cut-scene's script", [&] { script = StoryScript::load(id); })) return false;

    while (showing) finish();  // whoever hears of its end may start yet another
    // Listed from the start and removed by finish() unless it was cut off, so a story broken off
    // by the end of the program is offered again.
    Unseen::putFirst(id);
    const auto story = showing = std::make_shared<Story>(id, std::move(script));
    story->set.playVideo = playVideo;
    g_ShowStage = true;
    tellJournal(id, 0);
    // A start that throws ends as Played and init() still returns true, so the caller doesn't take
    // the script for damaged.
    if (!guarded("a cut-scene's start", [&] { initBG(*story); })) finish();
    return true;
}

int64_t idOf(std::string_view typed) {
    uint32_t id = 0;
    const auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), id);
    // The whole text must be used up: "12" gives 12, while "12a", "-3" and 4294967296, which is
    // too big for 32 bits, give 0.
    return error == std::errc() && end == typed.data() + typed.size() ? id : 0;
}

void close() {
    if (!showing) return;
    showing->quit = true;
    // Before the first step, or while a video runs, only the flag is set, and play() looks at it
    // after its next step.
    if (showing->playIndex > 0 && !showing->mWaitVideo) finish();
}

void skip() {
    if (!showing) return;
    if (showing->playIndex > 0) playLeftAction(*showing);
    finish(End::Skipped);
}

void finish(End code) {
    // Emptied first, so that a nested call, such as one from a listener, returns at once.
    const std::shared_ptr<Story> story = std::exchange(showing, nullptr);
    if (!story) return;
    cclog("====================stage.finish==================");
    // The journal gets 0 at the start, 2 for a skipped story and 1 for any other end, a cut-off
    // one included.
    tellJournal(story->id, int(code == End::Skipped ? End::Skipped : End::Played));
    if (code != End::CutOff) Unseen::remove(story->id);
    g_ShowStage = false;
    MapManager::g_StageChangeMap_CallBack = nullptr;
    if (story->mWaitVideo) VideoPlayerUI::getInstance().Close();
    AudioMananger::getInstance().stopAllEffects();
    story->set.strike();
    if (story->hasTheMap) giveTheMapBack(*story);
    showInterface(true);
    // Comes last, when everything is restored, because a listener may start the next story right
    // here.
    events().ended(story->id, code);
}

int64_t stageId() { return showing ? showing->id : 0; }
int playIndex() { return showing ? int(showing->playIndex) : 0; }
bool isOffItsMap() {
    // Only takeTheMap() sets hasTheMap, and it needs a mapInfo, so the last test can read mapInfo
    // unchecked.
    return showing && showing->hasTheMap && !showing->leavesTheMap &&
           MapManager::mMapId != showing->data.mapInfo->mapid;
}

Events& events() {
    // Never destroyed, so the signals outlive other static objects at the program's exit.
    static Events* const instance = new Events;
    return *instance;
}

}  // namespace vuro::stage
