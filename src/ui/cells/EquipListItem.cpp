/*
 * Draws one piece of star equipment from a record kept in `info_`. `setInfo` drives the rest: a
 * made piece (star above 0) gets its masked icon, one not made gets the outline of its type, and
 * then the star badge and the upgrade mark follow. The parts hang under `look()` by name, and the
 * setters replace or hide them by that name, so repeated calls don't pile up images. Masked
 * textures are shared between cells through a cache keyed by icon id.
 */
#include "ui/cells/EquipListItem.h"

#include <map>

#include "engine/render/Texture.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/Label.h"
#include "model/items/EquipData.h"
#include "model/player/OwnOid.h"
#include "ui/cells/CellImages.h"
#include "ui/kit/Tween.h"

namespace vuro {
namespace {

constexpr char kFrame[] = "godui/base/B_bgitem.png";
constexpr Size kNatural{99, 99};
constexpr Vec2 kBadgePlace{75, 18};
constexpr int kMostStars = 5;

// The icon, centred on the frame and only as opaque as the frame is there.
Image cutToFrame(int iconId) {
    auto icon = Image::load(numberedImage("itemsIcon/", iconId));
    // A missing icon falls back to picture 0; if that or the frame is missing too, the result is a
    // 1x1 image, so callers still get something to make a texture of.
    if (!icon) icon = Image::load("itemsIcon/0.png");
    const auto frame = Image::load(kFrame);
    if (!icon || !frame) return Image(1, 1);

    // The cut takes the smaller width and height of the two images, and `centred` skips half of
    // each one's surplus. An icon 80 wide on a frame 99 wide gives a cut of 80, whose column 0
    // reads frame column (99 - 80) / 2 = 9.
    Image cut(std::min(icon->width, frame->width), std::min(icon->height, frame->height));
    const auto centred = [&](const Image& image, int x, int y) {
        return image.at(x + (image.width - cut.width) / 2, y + (image.height - cut.height) / 2);
    };
    for (int y = 0; y < cut.height; ++y) {
        for (int x = 0; x < cut.width; ++x) {
            const Color pixel = centred(*icon, x, y);
            cut.at(x, y) = pixel.withAlpha(uint8_t(pixel.a * centred(*frame, x, y).a / 255));
        }
    }
    return cut;
}

TexturePtr cachedIcon(int iconId) {
    // Kept on the heap for the whole run, so no texture is destroyed at exit. A failed load is
    // cached as well, as its 1x1 image.
    static auto& EquipItemCache = *new std::map<int, TexturePtr>;
    TexturePtr& texture = EquipItemCache[iconId];
    if (!texture) texture = std::make_shared<Texture>(cutToFrame(iconId));
    return texture;
}

}  // namespace

Ref<EquipListItem> EquipListItem::create(std::optional<Size> size) {
    auto cell = make<EquipListItem>();
    if (size) cell->setSize(*size);
    cell->setTouchEnabled(true);
    return cell;
}

EquipListItem::EquipListItem() : BaseCell(kNatural) {
    addImage(look(), kFrame, kNatural.center(), -1, "bg")->setSize(kNatural);
}

void EquipListItem::setInfo(const EquipmentRecord& record, bool showStatus) {
    info_ = record;
    // A record without an owner keeps the last known one; `setStatus` turns to `ownOid` only while
    // none has been given.
    if (record.oid) oid_ = record.oid;
    showStatus_ = showStatus;
    setIcon(record.icon);
    if (record.star > 0) change();
    setDefaultIcon(record.star <= 0);
    setLevel(record.star);
    updateStatus();
}

std::span<const MaterialNeed> EquipListItem::getMaterials() const {
    return info_ ? std::span(info_->materials) : std::span<const MaterialNeed>();
}

void EquipListItem::updateStatus() {
    look().removeChild("status");
    if (info_ && showStatus_) setStatus(info_->star > 0 ? 1 : 0);
}

void EquipListItem::setStatus(int mode) {
    if (!info_) return;
    look().removeChild("status");
    const EquipData::Upgrade upgrade = EquipData::checkUpgradeAble(oid_.value_or(ownOid), info_->id, info_->star);
    const bool able = upgrade.verdict == EquipData::Upgrade::Able;
    // Both values must match: a shortage paired with anything but 0 gets no mark.
    const bool gatherable = upgrade == EquipData::Upgrade{EquipData::Upgrade::ShortOfMaterials, 0};
    if (!able && !gatherable) return;

    const bool raising = mode == 1;
    // Raising uses image 13 when able and 14 when materials are still to be gathered; making uses
    // 15 and 16.
    const int image = (raising ? 13 : 15) + (able ? 0 : 1);
    ImageView* mark =
        addImage(look(), numberedImage("newui/pet/icon", image), raising ? Vec2(60, 60) : Vec2(50, 50), 12, "status");
    if (raising) {
        mark->setAnchor({0, 0});
    } else {
        mark->setScale(1.2f);
    }
    Tween::fadeTo(*mark, {mark});
}

void EquipListItem::setLevel(int star) {
    if (!find("levelBg")) {
        addImage(look(), "newui/pet/ban1.png", kBadgePlace, 10, "levelBg")->setFlippedX(true);
        look().add(make<Label>("", 18), 11, "levelTxt")->setPosition(kBadgePlace);
    }
    part("levelBg").setVisible(star > 0);
    part("levelTxt").setVisible(star > 0);
    part("levelTxt").setText(valueToString("+", star));
}

void EquipListItem::setStar(int count) {
    for (int i = 1; i <= kMostStars; ++i) {
        const std::string name = valueToString("star", i);
        Node* star = look().child(name);
        // Images are made when first needed and hidden later: 3 and then 1 leaves stars 2 and 3 in
        // place but invisible. Counts above `kMostStars` show five.
        if (!star && i <= count) star = addImage(look(), "newui/pet/petStar.png", {15 * i, 15}, i, name);
        if (star) star->setVisible(i <= count);
    }
}

void EquipListItem::setIcon(int iconId) {
    iconId_ = iconId;
    setEmpty();
}

void EquipListItem::change() {
    if (!iconId_) return;
    setEmpty();
    look().add(make<Sprite>(SpriteFrame(cachedIcon(*iconId_))), 0, "icon")->setPosition(kNatural.center());
}

void EquipListItem::setDefaultIcon(bool on) {
    look().removeChild("defaultIcon");
    if (on && info_)
        addImage(look(), numberedImage("newui/pet/icon", info_->type), kNatural.center(), 0, "defaultIcon");
}

void EquipListItem::setEmpty() { look().removeChild("icon"); }

}  // namespace vuro
