#pragma once

#include "core/Registry.h"

// Each routes a text to a display of the notice layer, to the chat window, or both. An incomplete message is ignored.
namespace vuro {

void onNumberedNotice(const NetMessage& message);
void showSystemMsg(const NetMessage& message);
void showSysMsgPersonal(const NetMessage& message);
void s2cGlobalNotice(const NetMessage& message);
void s2cGMFriendMsg(const NetMessage& message);

}  // namespace vuro
