/*
 * Connects the guide to the script messages, the page signals and the reset of the tips stage. The
 * finished guides arrive as a list and are handed over as a set.
 */
#include "core/Features.h"
#include "features/guide/Guide.h"
#include "ui/page/GuideSignals.h"

namespace vuro {
namespace {

void S8(const Value& list) {
    std::set<int> finished;
    for (const auto& [place, guideid] : list.entries()) finished.insert(guideid.toInt());
    Guide::SetLevelList(std::move(finished));
}

}  // namespace

void registerGuide(Features& features) {
    features.script("S8", S8);
    // Accepts the message and does nothing with it.
    features.script("s2cUpdataNewbieProcess", [](const Value&) {});
    guideSignals.stepWanted.connect([] { Guide::ShowTaskGuide(); });
    guideSignals.screenFree.connect(Guide::Fighting);
    guideSignals.declined.connect(Guide::repeatStep);
    features.reset(ResetStage::Tips, [] {
        Guide::clearData();
        Guide::Reset();
    });
}

}  // namespace vuro
