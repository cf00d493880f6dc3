

#include "StoryFixture.h"
#include "config/world/Object3DBodyConf.h"
#include "config/world/effects/EffectConf.h"
#include "core/constants/NodeTags.h"
#include "engine/Director.h"
#include "features/story/Speech.h"
#include "server/Maps.h"
#include "world/looks/ChatBubble.h"

namespace vuro {
namespace {

std::vector<int> storiesFrom(int first, int last) {
    std::vector<int> ids;
    for (const std::string& path : Files::list("stories")) {
        const int id = std::atoi(path.c_str() + path.rfind("story") + 5);
        if (id >= first && id <= last) ids.push_back(id);
    }
    std::ranges::sort(ids);
    return ids;
}

Cell cellOf(Vec2 point) { return {int(point.x), int(point.y)}; }

class EveryStory : public StoryFixture, public testing::WithParamInterface<std::pair<int, int>> {
protected:
    static bool wantsShots() { return std::getenv("STORY_SHOTS") != nullptr; }
    static Size shotFrame() {
        const std::string_view shape = wantsShots() ? std::getenv("STORY_SHOTS") : "";
        return shape == "narrow" ? Size(1024, 768) : shape == "wide" ? Size(2340, 1080) : Size(1280, 720);
    }
    EveryStory() : StoryFixture({.draw = wantsShots(), .frame = shotFrame()}) {}

    static std::vector<int> ids() { return storiesFrom(GetParam().first, GetParam().second); }

    static void hurry() { sceneLayer(Layer::WinLayer2).child("stage")->setTimeScale(1000); }  // a wait a frame

    static std::optional<server::Place> lastPlaceOf(const StoryScript& script) {
        std::optional<server::Place> place;
        if (script.mapInfo && script.mapInfo->xy) place = {script.mapInfo->mapid, cellOf(*script.mapInfo->xy)};
        for (const StoryStep& step : script.actions) {
            if (step.action == "resetpos" && step.xy) place = {*step.mapid, cellOf(*step.xy)};
        }
        return place;
    }

    static void expectPlayerWhereItEnds(const StoryScript& script) {
        if (const auto end = lastPlaceOf(script)) {
            EXPECT_EQ(MapManager::mMapId, end->mapId);
            EXPECT_EQ(ObjectMng::getSelfObject()->getPos(), server::reachablePlaceNear(*end)->cell);
        } else if (script.mapInfo) {
            EXPECT_EQ(MapManager::mMapId, script.mapInfo->mapid);
        }
    }

    // Whoever speaks must be there, also in the narrowest window, and his words close to him and clear of its bars, of
    // others' words and of all heads.
    static void expectSpeakerInView(const StoryScript& script) {
        const StoryStep& step = script.actions.at(stage::playIndex() - 1);
        if (step.action != "say" || !script.mapInfo) return;
        const Rect view = SceneManager::getInstance().viewRect();
        const float side = std::min((view.width - 960) / 2, 160.f);
        const Rect safe(view.x + side, view.y + 55, view.width - 2 * side, view.height - 230);
        const auto speaksInView = [&](const Ref<BaseObject>& actor) {
            return actor->child(TALK_TAG) && actor->isVisible() && safe.contains(actor->position());
        };
        EXPECT_TRUE(std::ranges::any_of(cast(), speaksInView)) << step.words;

        const Size window = Director::windowSize();
        const Rect betweenBars(0, 55, window.width, window.height - 110);
        for (const auto& speaker : cast()) {
            const Rect speech = stage::speechBox(*speaker);
            if (speech.empty()) continue;
            EXPECT_TRUE(betweenBars.contains(speech.origin()) && betweenBars.contains({speech.right(), speech.top()}))
                << step.words;
            const Vec2 mouth = speaker->child(TALK_TAG)->toWorld({});
            EXPECT_LT((ChatBubble::rootOfPointer(speech, mouth) - mouth).length(), 75) << step.words;
            for (const auto& other : cast()) {
                if (!other->isOnScreen()) continue;
                EXPECT_TRUE(other == speaker || !stage::speechBox(*other).intersects(speech)) << step.words;
                const Rect head = stage::headOf(stage::figureBox(*other)), hidden = head.intersection(speech);
                EXPECT_LT(hidden.width * hidden.height, head.width * head.height / 5)
                    << step.words << " hides " << other->mShowName;
                EXPECT_TRUE(other == speaker || !stage::pointsAcross(*speaker, head))
                    << step.words << " points at " << other->mShowName;
            }
        }
    }
};

TEST_P(EveryStory, PlaysToItsEnd) {
    ASSERT_FALSE(ids().empty());
    for (const int id : ids()) {
        SCOPED_TRACE(id);
        const StoryScript script = StoryScript::load(id);
        ASSERT_TRUE(stage::init(id));
        int last = 0, sinceStep = 0;
        for (int frame = 0; g_ShowStage && frame < 30 * 150; ++frame) {
            game.frames();
            const int index = stage::playIndex();
            if (index == 0) continue;
            sinceStep = std::exchange(last, index) == index ? sinceStep + 1 : 0;
            if (sinceStep == 25) expectSpeakerInView(script);
            if (wantsShots() && (sinceStep == 25 || sinceStep == 140))
                game.shot(valueToString("story", id, "-", 100 + index));
        }
        EXPECT_GE(last + 2, std::ssize(script.actions));
        expectClientIsBack();
        expectPlayerWhereItEnds(script);
    }
}

TEST_P(EveryStory, CanBeSkippedAtEveryWait) {
    game.server.replaceScript("L_C2S_M_1007", [](server::Player&, const Value&) {});  // spares a map load each time
    for (const int id : ids()) {
        const StoryScript script = StoryScript::load(id);
        if (script.mapInfo)
            game.server.world.transfer(game.server.player(), *server::entranceOf(script.mapInfo->mapid));
        game.wait(1);
        for (int step = 1; step <= std::ssize(script.actions); ++step) {
            SCOPED_TRACE(valueToString("story ", id, ", step ", step));
            game.server.requests.clear();
            ASSERT_TRUE(stage::init(id));
            hurry();
            ASSERT_TRUE(game.waitUntil([&] { return !g_ShowStage || stage::playIndex() >= step; }));
            ASSERT_TRUE(g_ShowStage || step + 2 >= std::ssize(script.actions)) << "it ended early";
            step = std::max(step, stage::playIndex());
            stage::skip();
            expectClientIsBack();
            if (const auto end = lastPlaceOf(script)) {
                ASSERT_FALSE(placesAsked().empty());
                EXPECT_EQ(placesAsked().back(),
                          Value::table({{"mapindex", end->mapId}, {"x", end->cell.x}, {"y", end->cell.y}}));
            }
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Stories, EveryStory,
                         testing::Values(std::pair(1, 12), std::pair(13, 27), std::pair(28, 200), std::pair(201, 300),
                                         std::pair(301, 99999)));

using StoryFiles = StoryFixture;

TEST_F(StoryFiles, AllThatTheyNameExistsAndActorsStandOnFreeGround) {
    for (const int id : storiesFrom(1, 99999)) {
        SCOPED_TRACE(id);
        const StoryScript script = StoryScript::load(id);
        const auto check = [&](const StoryActor& actor) {
            if (actor.shape.body) EXPECT_TRUE(Object3DBodyConf::getConfig(*actor.shape.body)) << *actor.shape.body;
            const bool offStage = actor.xy && actor.xy->x <= 1;  // one who is only named by the flying steps
            if (!script.mapInfo || !actor.xy || offStage) return;
            EXPECT_FALSE(server::blocksOf(script.mapInfo->mapid).isBlocked(cellOf(*actor.xy)))
                << actor.xy->x << "," << actor.xy->y;
        };
        for (const auto& entry : script.actors) check(entry.second);
        for (const StoryStep& step : script.actions) {
            if (step.action == "addActor" || step.action == "gopos") check(step);
            for (const Vec2 cell : step.morexy) check({.xy = cell});
            for (const auto effect : {step.effId, step.effIdB})
                EXPECT_TRUE(!effect || EffectConf::getEffectInfo(*effect));
            const auto sound = step.path.empty() ? SoundInfo() : AudioMananger::getInstance().getSoundInfo(step.path);
            ASSERT_TRUE(sound) << step.path;
            const std::string skeleton = step.data.spine.empty() ? "" : step.data.spine + ".json";
            for (const std::string& file : {step.img, step.data.image, step.data.pg2, skeleton, sound->soundPath})
                EXPECT_TRUE(file.empty() || Files::exists(file)) << file;
        }
    }
}

}  // namespace
}  // namespace vuro
