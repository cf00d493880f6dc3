#include "features/mines/MineIncomeLevelUI.h"

#include <algorithm>

#include "config/world/activities/MineConf.h"
#include "features/mines/Mines.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

void drawLevel(Node& line, int index) {
    const MineIncomeRow& row = MineIncomeConf::data()[index];
    const Mines::Data& data = Mines::mMineData();
    const auto isOpen = [](const auto& entry) { return entry.second.mineState != Mines::State::Locked; };
    const int position = index + 1;
    SetWidgetText(&line, "txtLevel", row.level);
    SetWidgetText(&line, "txtTime", row.spend);
    SetWidgetText(&line, "txtIncome", row.income);
    SetWidgetText(&line, "txtMineNum", std::ranges::count_if(data.mineData, isOpen));
    SetChildNodeVisible(&line, "ListBG1", position % 2 == 0);
    SetChildNodeVisible(&line, "ListBG2", position % 2 == 1);
    SetChildNodeVisible(&line, "ImageSel", position == data.minelevel);
}

}  // namespace

void MineIncomeLevelUI::showSample() {
    Mines::openSample();
    Show();
}

void MineIncomeLevelUI::AfterCreate() {
    InitGrid(get("PanelList"), MineIncomeConf::data().size(), get("PanelListItem"), drawLevel);
}

}  // namespace vuro
