#pragma once

#include "ui/notice/TipsLayer.h"

namespace vuro {

// A floating message in the middle of the screen. It is markup: escape what another player typed.
inline void tell(std::string_view text) { TipsLayer::Instance().showNoticeMsg(text); }

}  // namespace vuro
