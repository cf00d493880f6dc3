#include "features/story/register.h"

#include "core/Features.h"
#include "features/story/VideoPlayerUI.h"
#include "features/story/stage.h"
#include "network/NetInfoNotice.h"

namespace vuro {

void registerStories(Features& features) {
    features.window<VideoPlayerUI>("VideoPlayerUI");
    features.reset(ResetStage::Notices, [] { stage::finish(); });
    features.start([] { NetInfoNotice::getInstance().linkLost.connect([] { stage::finish(); }); });
}

}  // namespace vuro
