#include "features/chest/ChestReward.h"

#include "config/items/ItemsConf.h"
#include "config/shop/ChestConf.h"
#include "engine/layout/Layout.h"
#include "model/pets/PetInfoData.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/ItemGrid.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/PetTips.h"

namespace vuro {
namespace {

constexpr int kInARow = 5;
constexpr Size kPitch{140, 130};
constexpr double kFlightSeconds = 0.3, kGapSeconds = 0.15;
constexpr Node::Tag kNextTag = 1;

}  // namespace

ChestReward::ChestReward() : Page("ChestReward") {
    button("btnSure", [this] { Close(); });
}

void ChestReward::showPrizes(int box, std::vector<ChestData::Prize> prizes) {
    if (!Show()) return;
    prizes_ = std::move(prizes);
    shown_ = 0;
    get<ImageView>("imgBox").load(numberedImage("newui/chest/icon", box));
    get("halo").runAction(act::forever(act::rotateBy(15, 360)));
    showItem();
}

void ChestReward::showItem() {
    if (!IsShow() || bg()->hasActionWithTag(kNextTag)) return;
    const int count = int(prizes_.size());
    if (shown_ < count) {
        for (const int first = shown_; shown_ < count; ++shown_)
            bg()->after(
                kGapSeconds * (shown_ - first), [this, index = shown_] { flyOut(index); }, kNextTag);
        bg()->after(kGapSeconds * count + kFlightSeconds, [this] { showItem(); });
    } else if (PetInfoData& pets = PetInfoData::getInstance(); !pets.unlocklist.empty()) {
        const int petId = pets.unlocklist.front();
        pets.isUnlockPet(petId);
        tips::show<PetUnlock>(std::nullopt, PetUnlock::Data{.tag = petId});
    }
}

Vec2 ChestReward::rewardpos(int index) const {
    const int count = int(prizes_.size()), rows = (count + kInARow - 1) / kInARow, row = index / kInARow;
    const int inThisRow = std::min(kInARow, count - row * kInARow);
    return get("prizes").size().center() + Vec2(kPitch.width * (float(index % kInARow) - float(inThisRow - 1) / 2),
                                                kPitch.height * (float(rows - 1) / 2 - float(row)));
}

void ChestReward::flyOut(int index) {
    const auto [id, count] = prizes_[index];
    Widget& field = get("prizes");
    Widget& unit = *field.add(loadLayout("chest/Prize"), 0, valueToString("prize", index + 1));
    unit.find<Widget>("name")->setText(ItemsConf::getItemsDataByItemId(id)->name);
    Node& holder = *unit.find("icon");
    ItemGrid* cell = holder.add(Func::createItemGridByItemidAndCount(id, count));
    cell->setSize(holder.size());
    cell->setPosition(holder.size().center());
    cell->showTips();

    unit.setAnchor({0.5, 0.5});
    unit.setPosition(field.toLocal(get("imgBox").worldBox().center()));
    unit.setScale(0.2f);
    unit.runAction(act::parallel({act::moveTo(kFlightSeconds, rewardpos(index)), act::scaleTo(kFlightSeconds, 1)})
                       .eased(ease::backOut));
}

void ChestReward::showSample() {
    showPrizes(ChestConf::kGold, {{301, 5}, {302, 3}, {602, 2}, {106, 1}, {3013, 1}, {5100, 1}, {605, 1}});
}

}  // namespace vuro
