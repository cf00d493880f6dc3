#include "core/Features.h"
#include "features/home/Home.h"
#include "features/story/VideoPlayerUI.h"
#include "features/story/Viewer.h"
#include "features/story/stage.h"
#include "model/player/OwnPlayer.h"
#include "network/NetInfoNotice.h"
#include "ui/page/HomeSignals.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

void breakOff() {
    stage::finish(stage::End::CutOff);
    stage::dismissViewer();
}

}  // namespace

// Cut-scenes, and the video page that they can open.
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
        Home::events().mapTypeChanged.connect([](int, int) { stage::callViewer(); });
        Team::getInstance().changed.connect([] {
            if (ObjectMng::getSelfObject()) stage::callViewer();  // else he is signing out
        });
        MapManager::events().loaded.connect([] {
            if (stage::isOffItsMap()) breakOff(), stage::callViewer();
        });
    });
}

}  // namespace vuro
