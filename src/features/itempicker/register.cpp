#include "core/Features.h"
#include "features/itempicker/CommitTaskItemUI.h"
#include "features/itempicker/ResolveEquipUI.h"

namespace vuro {

void registerItemPickers(Features& features) {
    features.window<CommitTaskItemUI>("CommitTaskItemUI")
        .opener("showCommitTaskItemUI", &CommitTaskItemUI::showCommitTaskItemUI)
        .opener("showCommitTaskByType", &CommitTaskItemUI::showCommitTaskByType)
        .opener("showCommitTaskByBW", &CommitTaskItemUI::showCommitTaskByBW)
        .opener("showCommitTaskByLevel", &CommitTaskItemUI::showCommitTaskByLevel)
        .opener("showCommitItemByType", &CommitTaskItemUI::showCommitItemByType);
    features.window<ResolveEquipUI>("ResolveEquipUI");
}

}  // namespace vuro
