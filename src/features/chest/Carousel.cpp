#include "features/chest/Carousel.h"

#include "config/shop/ChestConf.h"
#include "engine/layout/Layout.h"
#include "features/chest/ChestData.h"
#include "ui/cells/CellImages.h"

namespace vuro {
namespace {

constexpr float kRestingScale = 0.55f;
constexpr int kInView = 3, kMiddle = Carousel::num / 2;
constexpr int kNearlyCentred = 70;
constexpr int kGreyedPictures = 3;  // come that many numbers later

}  // namespace

void ChestUnit::init(int box) {
    removeChildren();
    holder_ = add(make<Node>());
    holder_->setPosition(Carousel::distance / 2, Carousel::tableViewHeight / 2 + 10);
    addImage(*holder_, numberedImage("newui/chest/icon", box), {});
    addImage(*holder_, numberedImage("newui/chest/zi", box), {0, -114});
    setName(valueToString("box", box));
    setRoleScale(1);
    if (ChestData::isOpen(box)) return;

    addImage(*holder_, numberedImage("newui/chest/icon", box + kGreyedPictures), {});
    addImage(*holder_, "newui/chest/icon7.png", {}, 0, "imgLock");
    if (box != ChestConf::kJade) return;
    Node* condition = holder_->add(loadLayout("chest/VipLock"));
    condition->setAnchor({0.5, 0.5});
    condition->setPosition(0, 98);
}

void ChestUnit::setRoleScale(float factor) { holder_->setScale(factor * kRestingScale); }

Carousel::Carousel() : TableView({kInView * distance, tableViewHeight}, ScrollDirection::Horizontal) {
    events.cellCount = [] { return num; };
    events.cellSize = [](int) { return CellExtent{.height = tableViewHeight, .width = distance}; };
    events.cellAtIndex = [](TableView& view, int index) -> Ref<TableViewCell> {
        auto unit = std::static_pointer_cast<ChestUnit>(view.dequeueCell());
        if (!unit) unit = make<ChestUnit>();
        unit->init(index % maxCount + 1);
        return unit;
    };
    events.cellTouched = [this](TableViewCell& cell, Vec2) { moveTo(cell.index() % maxCount + 1); };
}

void Carousel::start(int box, std::function<void()> onCentred) {
    onCentred_ = std::move(onCentred);
    reloadData();
    events.scroll = [this] { snap(); };
    onTouch([this](Widget&, TouchPhase phase) {
        if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) snap();
    });
    moveTo(box);
}

void Carousel::moveTo(int box) {
    if (box < 1 || box > maxCount) box = 1;
    jumpTo((kMiddle - 2 + box) * distance);
    updateView();
}

int Carousel::centredBox() const { return (std::max(0, int(travelled())) / distance + 1) % maxCount + 1; }

// A jump is itself a scroll event, which finds the view at rest.
void Carousel::snap() {
    if (travelled() < 0 || travelled() > (num - kInView) * distance) return jumpTo(kMiddle * distance);
    const int travel = int(travelled()), past = travel % distance;
    if (!isPressed() && past > 0) return jumpTo(travel - past + (past > distance / 2 ? distance : 0));
    updateView();
}

void Carousel::updateView() {
    const int travel = int(travelled()), centre = travel / distance + 1, past = travel % distance;
    const float share = float(past) / distance;
    for (int index = centre - 2; index <= centre + 2; ++index) {
        if (auto* unit = static_cast<ChestUnit*>(cellAtIndex(index)))
            unit->setRoleScale(index == centre ? 2 - share : index == centre + 1 ? 1 + share : 1);
    }
    if (past < kNearlyCentred) onCentred_();
}

}  // namespace vuro
