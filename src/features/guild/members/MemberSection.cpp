#include "features/guild/members/MemberSection.h"

#include "features/guild/members/MemberActions.h"
#include "ui/page/UIManager.h"

namespace vuro {

MemberSection::MemberSection(std::string className, std::string subTabButton)
    : GuildTab(std::move(className), "帮派成员", "btnFacMember", std::move(subTabButton)) {
    button("btnLeave", MemberActions::leave);
    button("btnXuanChuan", MemberActions::recruit);
    button("impeachPresidentBtn", [] { UIManager::showUI("FactionImpeachPresidentUI"); });
    button("btnBackFacInfo", [this] { switchTo("FactionList"); });
}

}  // namespace vuro
