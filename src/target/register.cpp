/*
 * Makes the target windows known by name, each with the one method that can be called on it by
 * name.
 */
#include "target/register.h"

#include "core/Features.h"
#include "target/ObjectSelectUI.h"
#include "target/TargetBar.h"

namespace vuro {

void registerTargets(Features& features) {
    features.window<Target>("Target").method("setObject", &Target::setObject);
    features.window<TargetPet>("TargetPet").method("setObject", &TargetPet::setObject);
    features.window<ObjectSelectUI>("ObjectSelectUI").method("showList", &ObjectSelectUI::showList);
}

}  // namespace vuro
