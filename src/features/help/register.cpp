#include "core/Features.h"
#include "features/help/FactionDesc.h"

namespace vuro {

void registerHelp(Features& features) {
    features.window<FactionDesc>("FactionDesc").opener("initData", &FactionDesc::initData);
}

}  // namespace vuro
