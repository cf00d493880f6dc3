#include "features/story/register.h"

#include <utility>

#include "core/Features.h"
#include "features/story/VideoPlayerUI.h"
#include "features/story/Viewer.h"
#include "features/story/stage.h"
#include "model/player/OwnPlayer.h"
#include "network/NetInfoNotice.h"
#include "ui/page/HomeSignals.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

// What has been cut off or kept from its viewer. Only the same role may see it.
struct {
    int64_t role = 0;
    std::function<void()> story;
} missed;

void breakOff() {
    if (const int64_t id = stage::stageId()) {
        missed = {ObjectMng::m_selfOid, [id] { stage::init(id); }};
    } else if (auto story = stage::forgetViewer()) {
        missed = {ObjectMng::m_selfOid, std::move(story)};
    }
    stage::finish();
}

void takeUpAgain() {
    if (missed.story && missed.role == ObjectMng::m_selfOid) stage::awaitViewer(std::exchange(missed, {}).story);
}

}  // namespace

void registerStories(Features& features) {
    features.window<VideoPlayerUI>("VideoPlayerUI");
    features.reset(ResetStage::Pages, breakOff);  // after the end of a fight has offered one again
    features.start([] {
        NetInfoNotice::getInstance().linkLost.connect(breakOff);
        OwnPlayer::getInstance().entryFinished.connect(takeUpAgain);
    });
    // The server doesn't know who watches a story, and a team's leader may fight or travel at any time.
    features.start([] {
        homeSignals.mapShown.connect([](bool onMap) { onMap ? takeUpAgain() : breakOff(); });
        MapManager::events().loaded.connect([] {
            if (stage::isOffItsMap()) breakOff(), takeUpAgain();
        });
    });
}

}  // namespace vuro
