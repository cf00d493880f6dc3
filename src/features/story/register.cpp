#include "features/story/register.h"

#include "core/Features.h"
#include "features/story/VideoPlayerUI.h"
#include "features/story/Viewer.h"
#include "features/story/stage.h"
#include "network/NetInfoNotice.h"
#include "ui/page/HomeSignals.h"

namespace vuro {

void registerStories(Features& features) {
    features.window<VideoPlayerUI>("VideoPlayerUI");
    features.reset(ResetStage::Notices, [] {
        stage::forgetViewer();
        stage::finish();
    });
    features.start([] { NetInfoNotice::getInstance().linkLost.connect([] { stage::finish(); }); });
    // The server doesn't know who watches a story, and a team's leader may start a fight at any time.
    features.start([] {
        homeSignals.mapShown.connect([](bool onMap) {
            if (!onMap) stage::finish();
        });
    });
}

}  // namespace vuro
