#pragma once

#include <cstdint>

#include "base/Value.h"

// What more than one of the guild's pages offers.
namespace vuro::MemberActions {

void leave();    // asks first
void recruit();  // on the world channel
void appoint(int64_t charId);

}  // namespace vuro::MemberActions
