#include "features/team/TargetList.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ListView.h"
#include "model/player/OwnPlayer.h"
#include "ui/page/Tabs.h"

namespace vuro {

namespace {

constexpr float kRowHeight = 52;

}  // namespace

void fillTargetList(ListView& list, TeamTarget chosen, std::string_view textForNone,
                    const std::function<void(TeamTarget)>& onChoice) {
    list.clear();
    const Node* chosenRow = nullptr;
    for (const auto& group : TeamConf::getAllTeamListData(std::max(OwnPlayer::getInstance().getSelfLevel(), 1))) {
        for (const TeamConf::Entry& entry : group.list) {
            const TeamTarget target{entry.type, entry.subType};
            const auto row = makeStyled<Button>("rowButton");
            row->setSize({list.width(), kRowHeight});
            row->setName(valueToString("target", target.type, "_", target.subType));
            row->setTag(std::ssize(list.entries()) + 1);
            row->setText(target == TeamTarget() ? textForNone : entry.name);
            row->setSelected(target == chosen);
            row->onClick([&list, tag = row->tag(), target, onChoice] {
                selectTab(list.entries(), tag);
                onChoice(target);
            });
            list.append(row);
            if (target == chosen) chosenRow = row.get();
        }
    }
    if (chosenRow) list.scrollTo(*chosenRow);
}

}  // namespace vuro
