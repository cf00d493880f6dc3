#include "features/target/register.h"

#include "core/Features.h"
#include "features/target/ObjectSelectUI.h"
#include "features/target/TargetBar.h"

namespace vuro {

void registerTargets(Features& features) {
    features.window<Target>("Target").method("setObject", &Target::setObject);
    features.window<TargetPet>("TargetPet").method("setObject", &TargetPet::setObject);
    features.window<ObjectSelectUI>("ObjectSelectUI").method("showList", &ObjectSelectUI::showList);
}

}  // namespace vuro
