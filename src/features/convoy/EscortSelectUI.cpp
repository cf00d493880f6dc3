#include "features/convoy/EscortSelectUI.h"

#include "config/world/activities/EscortQualityConf.h"
#include "engine/widget/Label.h"
#include "features/convoy/EscortUI.h"
#include "network/NetSend.h"
#include "ui/cells/ItemGrid.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr Size kGridSize{92, 92};
constexpr float kGridScale = 0.6f, kGridPitch = 60, kGridShift = -20, kGridY = 125;

void createItemGrid(Node& panel, std::string name, Vec2 place, int itemId, int count) {
    ItemGrid& grid = *panel.add(ItemGrid::createMS(1, 0, kGridSize), 0, std::move(name));
    grid.setIcon(itemId);
    grid.setCount(count);
    grid.setScale(kGridScale);
    grid.setPosition(place);
    grid.showTips();
}

}  // namespace

void EscortSelectUI::AfterCreate() {
    button("closeBtn", [this] { Close(); });
    for (const int quality : {1, 2, 3}) {
        drawGrade(quality);
        button(valueToString("robBtn", quality), [this, quality] {
            NetSendScript("c2s_addConvoy", Value::table({{"quality", quality}}));
            showEscortUI();
        });
    }
}

void EscortSelectUI::drawGrade(int quality) {
    const EscortQualityRow& grade = *EscortQualityConf::getQualityByQuality(quality);
    Widget& panel = get(valueToString("lv", quality));
    int number = 0;
    for (const auto& [itemId, count] : grade.item) {
        ++number;
        createItemGrid(panel, valueToString("item", number), {kGridPitch * float(number) + kGridShift, kGridY}, itemId,
                       count);
    }
    Label& price = *panel.find<Label>("typeTxt");
    price.setText(grade.gold == 0 ? "免费" : valueToString(grade.gold, "元宝"));
    if (ObjectManager::myGold() < grade.gold) price.setColor({255, 0, 0});
}

void EscortSelectUI::showEscortUI() {
    Close();
    EscortUI::getInstance().Show();
}

}  // namespace vuro
