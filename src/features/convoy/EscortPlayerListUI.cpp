#include "features/convoy/EscortPlayerListUI.h"

#include "config/world/activities/EscortQualityConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScrollView.h"
#include "features/convoy/EscortUI.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr float kRowPitch = 100;
constexpr int kDarkGrade = 2;  // its colour is read on paper, the others on a dark strip
constexpr Color kGradeColors[] = {{255, 255, 200}, {15, 60, 140}, {251, 179, 13}};

void fill(Node& row, const ConvoyCart& cart) {
    ImageView& badge = *row.find<ImageView>("type");
    badge.setVisible(cart.status() != CartStatus::None &&
                     badge.load(valueToString("newui/escort/icon", cart.status(), ".png")));
    row.find<ImageView>("typeTxtImg")->load(valueToString("newui/escort/qa_txt_", cart.quality, ".png"));
    Label &name = *row.find<Label>("nameTxt"), &grade = *row.find<Label>("typeTxt");
    name.setText(valueToString(cart.name, "  等级:", cart.level));
    grade.setText(EscortQualityConf::getQualityByQuality(cart.quality)->name);
    for (Label* label : {&name, &grade}) label->setColor(kGradeColors[cart.quality - 1]);
    if (cart.quality == kDarkGrade) row.find<Node>("nameBack")->setVisible(false);
}

}  // namespace

EscortPlayerListUI::EscortPlayerListUI() : Page("EscortPlayerListUI") {
    button("closeBtn", [this] { Close(); });
}

void EscortPlayerListUI::showSample() {
    removeAllPlayer();
    for (const int quality : {1, 2, 3})
        addPlayer({.charid = quality,
                   .name = "乾元山金光洞太乙真人门下",
                   .level = 48,
                   .quality = quality,
                   .rob = quality - 1});
    Show();
}

void EscortPlayerListUI::setPlayerList() {
    ScrollView& list = get<ScrollView>("listLayer");
    const float height = std::max(list.height(), kRowPitch * float(carts_.size()));
    list.setInnerSize({list.width(), height});
    int number = 0;
    for (const ConvoyCart& cart : carts_) {
        Widget& row = *list.content().add(loadLayout("EscortPlayerList"), 0, valueToString("player_", ++number));
        row.setPosition(0, height - kRowPitch * float(number));
        fill(row, cart);
        row.find<Widget>("touchLayer")->onClick([this, cart] { showRobUI(cart); });
    }
}

void EscortPlayerListUI::showRobUI(const ConvoyCart& cart) {
    cart.isOwn() ? tell("护送中...") : EscortUI::getInstance().showRobUI(cart.charid);
    Close();
}

}  // namespace vuro
