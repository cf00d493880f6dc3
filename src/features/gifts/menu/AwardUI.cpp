#include "features/gifts/menu/AwardUI.h"

#include "config/rewards/RewardConf.h"
#include "features/gifts/menu/AwardMenu.h"
#include "model/rewards/RewardTypes.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/OpenBy.h"

namespace vuro {

namespace {

using namespace RewardType;

void openKind(int kind) {
    switch (kind) {
        case vipjlIndex: UIManager::showUI("VipAwardUI"); break;
        case ykjlIndex: UIManager::showUI("MonthCardAwardUI"); break;
        case qtlbIndex: UIManager::showUI("SevenDaysGiftsUI"); break;
        case djlbIndex: UIManager::showUI("LevelGiftsUI"); break;
        default: openBy("RewardUI", "showRewardByType", kind);
    }
}

}  // namespace

void AwardUI::showSample() {
    AwardMenu::setOpened();
    for (int kind = mrqdIndex; kind <= djlbIndex; ++kind) AwardMenu::addAwardType(kind, kind == ykjlIndex);
    Show();
}

void AwardUI::AfterCreate() {
    AwardMenu::setOpened();
    watch(AwardMenu::dailyChanged, [this] { Show(); });
    Widget& list = get("listPanel");
    float top = list.height();
    for (const AwardMenu::Entry& entry : AwardMenu::listData()) {
        Widget& cell = *list.add(get("unitBtn").cloneAs<Widget>());
        const std::string name = valueToString("kind", entry.kind);
        cell.setName(name);
        cell.setVisible(true);
        cell.setText(RewardConf::getDataByIndex(entry.kind)->name);
        cell.setPosition(list.width() / 2, top - cell.height() / 2);
        top -= cell.height();
        Func::SetRedCircle(&cell, entry.red, {-6, -6});
        button(name, [this, kind = entry.kind] {
            Close(0.01);
            openKind(kind);
        });
    }
}

}  // namespace vuro
