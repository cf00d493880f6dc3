#include "core/Features.h"
#include "features/settings/SystemSetUp.h"

namespace vuro {

void registerSettings(Features& features) {
    features.window<SystemSetUp>("SystemSetUp");
    features.start(initSetUpInfo);
}

}  // namespace vuro
