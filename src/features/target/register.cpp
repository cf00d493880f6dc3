/*
 * Registers the target windows, each with the method behind its named opener: an object for the
 * bars, details for the info page, a point and objects for the list.
 */
#include "core/Features.h"
#include "features/target/ObjectSelectUI.h"
#include "features/target/TargetBar.h"
#include "features/target/TargetInfo.h"

namespace vuro {

void registerTargets(Features& features) {
    features.window<Target>("Target").opener("setObject", &Target::setObject);
    features.window<TargetPet>("TargetPet").opener("setObject", &TargetPet::setObject);
    features.window<TargetInfo>("TargetInfo").opener("setData", &TargetInfo::setData);
    features.window<ObjectSelectUI>("ObjectSelectUI").opener("showList", &ObjectSelectUI::showList);
}

}  // namespace vuro
