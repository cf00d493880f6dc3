/*
 * Registers the sweep window and passes it the data of each SDM_S2C_1 script message.
 */
#include "core/Features.h"
#include "features/sweep/ActivitySaoDangUI.h"

namespace vuro {

void registerSweep(Features& features) {
    features.window<ActivitySaoDangUI>("ActivitySaoDangUI");
    features.script("SDM_S2C_1", [](const Value& data) { ActivitySaoDangUI::getInstance().showUIByData(data); });
}

}  // namespace vuro
