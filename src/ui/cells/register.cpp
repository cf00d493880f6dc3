#include "ui/cells/register.h"

#include "config/combat/PetsConf.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

void registerCells(Features&) {
    PetsConf::notice.connect([](const std::string& text) { TipsLayer::Instance().showNoticeMsg(text); });
}

}  // namespace vuro
