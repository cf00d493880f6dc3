#include "features/chat/Chat.h"

#include "features/chat/bullets/BulletScreenUI.h"
#include "features/chat/windows/DaLaBaShowChatUI.h"

namespace vuro::Chat {

void closeBullet(std::optional<int> code) { BulletScreenUI::getInstance().closeBullet(code); }

void setTickerShifted(bool shifted) {
    if (DaLaBaShowChatUI* ticker = DaLaBaShowChatUI::ui()) ticker->setUIPosition(shifted);
}

}  // namespace vuro::Chat
