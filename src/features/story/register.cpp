#include "features/story/register.h"

#include "core/Features.h"
#include "features/home/Home.h"
#include "features/story/VideoPlayerUI.h"
#include "features/story/Viewer.h"
#include "features/story/stage.h"
#include "model/player/OwnPlayer.h"
#include "network/NetInfoNotice.h"
#include "ui/page/HomeSignals.h"
#include "world/map/MapClass.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

void breakOff() {
    if (const int64_t id = stage::stageId()) stage::awaitViewer([id] { stage::init(id); }, /*goesFirst=*/true);
    stage::finish();
    stage::dismissViewer();
}

}  // namespace

void registerStories(Features& features) {
    features.window<VideoPlayerUI>("VideoPlayerUI");
    features.reset(ResetStage::Pages, breakOff);  // after the end of a fight has offered one again
    features.start([] {
        stage::events().ended.connect([](int64_t, stage::End) { stage::callViewer(); });  // for the next
        NetInfoNotice::getInstance().linkLost.connect(breakOff);
        OwnPlayer::getInstance().entryFinished.connect(stage::callViewer);
    });
    // The server doesn't know who watches a story, and a team's leader may fight or travel at any time.
    features.start([] {
        homeSignals.mapShown.connect([](bool onMap) { onMap ? stage::callViewer() : breakOff(); });
        // An instance has its own time, and a story might lead out of it.
        Home::events().mapTypeChanged.connect(
            [](int, int) { checkIsNormalMap() ? stage::callViewer() : stage::dismissViewer(); });
        MapManager::events().loaded.connect([] {
            if (stage::isOffItsMap()) breakOff(), stage::callViewer();
        });
    });
}

}  // namespace vuro
