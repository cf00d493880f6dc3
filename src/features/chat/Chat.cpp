#include "features/chat/Chat.h"

#include "features/chat/bullets/BulletScreenUI.h"

namespace vuro::Chat {

void closeBullet(std::optional<int> code) { BulletScreenUI::getInstance().closeBullet(code); }

}  // namespace vuro::Chat
