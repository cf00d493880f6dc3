#include "ui/cells/register.h"

#include "config/combat/PetsConf.h"
#include "ui/notice/Tell.h"

namespace vuro {

void registerCells(Features&) {
    PetsConf::notice.connect([](const std::string& text) { tell(text); });
}

}  // namespace vuro
