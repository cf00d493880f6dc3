#pragma once

#include "features/guild/frame/GuildPage.h"

namespace vuro {

// The member list and the log, which have the same buttons at their foot.
class MemberSection : public GuildTab {
protected:
    MemberSection(std::string className, std::string subTabButton);
};

}  // namespace vuro
