#include "features/itemtips/ItemTips.h"

#include "base/Log.h"
#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "config/items/ItemUses.h"
#include "config/items/equipment/EquipShengXingConf.h"
#include "config/names/Vocabulary.h"
#include "config/tasks/MissionEntryConf.h"
#include "core/constants/Items.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "features/chat/ShownObjects.h"
#include "features/itemtips/ItemActions.h"
#include "model/items/EquipLists.h"
#include "model/items/Materials.h"
#include "model/links/Links.h"
#include "ui/cells/ItemGrid.h"
#include "ui/page/FloatingPages.h"
#include "ui/page/PageSounds.h"
#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

constexpr float kPadding = 20, kGap = 10, kScreenMargin = 8;
constexpr Color kClosedStage{150, 60, 45};

std::optional<ItemRecord> findPiece(int64_t oid, int tipsType) {
    const ItemRecord* held = tipsType == g_ITEM_TIPS_CHAT_SHOW_ITEM_TYPE ? ShownObjects::getChatShowItemDetail(oid)
                                                                         : BackpackData::getItemDataByOid(oid);
    return held ? std::optional(*held) : std::nullopt;
}

std::string kindText(const ItemRow& row, int quality) {
    std::string text;
    if (row.wear == 1 && quality >= 0 && quality < std::ssize(g_ITEM_QUALITY_NAME_DATA))
        text = valueToString(g_ITEM_QUALITY_NAME_DATA[quality], " · ");
    text += row.typeDesc;
    if (row.job != 0) text += valueToString(" · ", Func::getNameByJob(row.job));
    return text;
}

std::string attributeText(const ItemRow& row, const std::optional<ItemRecord>& piece) {
    std::string text;
    const auto line = [&](const auto&... parts) { text += valueToString(text.empty() ? "" : "<br>", parts...); };
    if (!row.propertyDesc.empty()) line(row.propertyDesc);
    if (row.type == g_ITEM_TYPE_XING_SHI) line(Func::parseEquipInfoByInt(row.effects.entry(1), row.effects.entry(2)));
    if (!piece) return text;
    if (const int percent = EquipShengXingConf::percentOnTop(row, piece->quality, piece->esra); percent > 0)
        line("品质、星级加成：+", percent, "%");
    if (const SkillRow* skill = SkillsConf::find(piece->ela.value_or(0)))
        line("注灵：", skill->name, " ", piece->elb.value_or(1), "级");
    if (const auto score = piece->d2 ? piece->d2 : piece->degree) line("评分：", *score);
    return text;
}

// Puts the visible children below each other, and makes the box as high as they need.
void stackDown(Node& box) {
    std::vector<Node*> shown = box.children();
    std::erase_if(shown, [](const Node* node) { return !node->isVisible(); });
    float top = kPadding;
    for (auto node = shown.rbegin(); node != shown.rend(); ++node) {
        (*node)->setAnchor({0, 0});
        (*node)->setPosition(kPadding, top);
        top += (*node)->height() + kGap;
    }
    box.setSize({box.width(), top - kGap + kPadding});
}

// The design area lies in the middle of the window, scaled as the pages are.
Vec2 toWindow(Vec2 designPoint, float scale) {
    return Director::windowSize().center() + (designPoint - Size(g_BASE_WIDTH, g_BASE_HEIGHT).center()) * scale;
}

}  // namespace

ItemTipPage::ItemTipPage(std::string name, int sampleItem, bool listsSources)
    : BasePage(std::move(name)), sampleItem_(sampleItem), listsSources_(listsSources) {
    setLayout("ItemTips");
    setOverlay();
}

void ItemTipPage::setItemOid(int64_t oid, int tipsType) { subject_ = {.oid = oid, .tipsType = tipsType}; }

void ItemTipPage::setItemId(int itemId, int tipsType) {
    subject_ = {.itemId = itemId, .tipsType = tipsType, .withSources = listsSources_ && tipsType == 0};
}

void ItemTipPage::setItemBind(int bind) {
    subject_.bind = bind;
    redraw();
}

void ItemTipPage::setItemQuality(int quality) {
    subject_.quality = quality;
    redraw();
}

void ItemTipPage::setItemNumber(int64_t count) {
    subject_.count = count;
    redraw();
}

void ItemTipPage::showSourceLayour() {
    subject_.withSources = true;
    redraw();
    CenterPos();
}

void ItemTipPage::showSample() {
    setItemId(sampleItem_);
    if (!listsSources_) subject_.piece = ItemRecord{.id = sampleItem_, .pos = g_ITEM_POSITION_POCKET};
    Show();
}

void ItemTipPage::AfterCreate() {
    if (subject_.oid) {
        const auto piece = findPiece(*subject_.oid, subject_.tipsType);
        if (!piece) {
            cclogex(GetClassName(), ": no item with the oid ", *subject_.oid);
            return Close();
        }
        subject_ = {piece->oid, piece, piece->id, subject_.tipsType, piece->bind, piece->quality, piece->count};
    }
    if (subject_.itemId == 0) return Close();
    closeOnTouchOutside(*this);
    redraw();
    CenterPos();
}

void ItemTipPage::redraw() {
    if (!IsShow()) return;
    const ItemRow* known = ItemsConf::getItemsDataByItemId(subject_.itemId);
    const ItemRow& row = known ? *known : *ItemsConf::getItemsDataByItemId(g_ITEM_WEI_ZHI);
    const Vec2 place = corner();

    drawHead(row);
    const std::string attributes = attributeText(row, subject_.piece);
    setText("txtAttributes", ToNewRichStr(attributes));
    for (const char* name : {"txtAttributes", "attributesEnd"}) setChildWidgetVisible(name, !attributes.empty());
    setText("txtDesc", ToNewRichStr(whatFor(row)));
    drawActions(row);
    drawSources(row);
    stack();
    moveCornerTo(place);
}

void ItemTipPage::drawHead(const ItemRow& row) {
    // Only equipment has a quality of its own that may be 0.
    const bool ownQuality = subject_.quality && (row.isEquipment() || *subject_.quality > 0);
    const int quality = ownQuality ? *subject_.quality : row.quality;

    Widget& holder = get("cellHolder");
    holder.removeChildren();
    ItemGrid* cell = holder.add(Func::createItemGridByItemidAndCount(row.id, subject_.count));
    cell->setPosition(holder.size().center());
    cell->setSpecialBox(quality);
    cell->setBind(subject_.bind);
    if (subject_.piece) cell->setGuiZhongIcon(subject_.piece->tr);

    setText("txtName", subject_.piece ? BackpackData::titleOf(*subject_.piece) : std::string(row.name));
    get<Label>("txtName").setColor(Func::getColorByQuality(quality).value_or(kWhite));
    setText("txtKind", kindText(row, quality));
    setText("txtLevel", valueToString("需要等级：", row.level));
    setChildWidgetVisible("txtLevel", row.level > 0);
}

void ItemTipPage::drawActions(const ItemRow& row) {
    const auto actions =
        subject_.piece ? actionsFor(*subject_.piece, row, subject_.tipsType) : std::vector<ItemAction>();
    Widget& bar = get("actions");
    bar.removeChildren();
    bar.setVisible(!actions.empty());
    const float step = bar.width() / float(std::max<size_t>(actions.size(), 1));
    float x = bar.width() - step / 2;
    for (const ItemAction& action : actions) {
        Button* button = bar.add(makeStyled<Button>(&action == actions.data() ? "button" : "buttonJade"), 0,
                                 std::string(action.button));
        button->setSize({std::min(step - kGap, button->width()), bar.height()});
        button->setText(action.title);
        button->setPosition(x, bar.height() / 2);
        button->onClick(closingFirst(action.run));
        x -= step;
    }
}

std::function<void()> ItemTipPage::closingFirst(std::function<void()> action) {
    return [this, action = std::move(action)] {
        PlayDefSound();
        Close();
        action();
    };
}

void ItemTipPage::drawSources(const ItemRow& row) {
    constexpr Node::Tag kListed = 1;
    Widget& list = get("sources");
    while (list.child(kListed)) list.removeChild(kListed);
    list.setVisible(subject_.withSources && !(row.source.empty() && row.chapter.empty()));
    if (!list.isVisible()) return;

    int number = 0;
    const auto addRow = [&](std::string_view name, const std::string& icon) {
        Widget* entry = list.add(get("sourceRow").cloneAs<Widget>(), 0, kListed);
        entry->setName(valueToString("btnSource", ++number));
        entry->setVisible(true);
        entry->find<Label>("txtSource")->setText(name);
        entry->find<ImageView>("imgSource")->load(icon);
        return entry;
    };
    for (const ItemSource& source : row.source) {
        addRow(source.name, valueToString("godui/activity/icon/", source.icon, ".png"))
            ->onClick(closingFirst([link = source.link] {
                if (FuncKey::goTo(link) && !link.starts_with("ui_")) closeOwn();  // the way leads over the map
            }));
    }
    for (int index : row.chapter) {
        const MissionRow* stage = MissionEntryConf::getDataByIndex(index);
        if (!stage) continue;
        Widget* entry = addRow(stage->name, "newui/mission/node1.png");
        entry->setTouchEnabled(false);
        const bool open = Func::missionIsOpen(index);
        Label& state = *entry->find<Label>("txtGo");
        state.setText(open ? "已开启" : "未开启");
        if (!open) state.setColor(kClosedStage);
    }
}

void ItemTipPage::stack() {
    Widget &card = get("card"), &sources = get("sources");
    stackDown(card);
    stackDown(sources);
    const Size whole = sources.isVisible()
                           ? Size(card.width() + kGap + sources.width(), std::max(card.height(), sources.height()))
                           : card.size();
    bg()->setSize(whole);
    card.setPosition(0, whole.height - card.height());
    sources.setPosition(card.width() + kGap, whole.height - sources.height());
}

Vec2 ItemTipPage::corner() const { return {bg()->boundingBox().x, bg()->boundingBox().top()}; }

void ItemTipPage::moveCornerTo(Vec2 point) {
    const Size window = Director::windowSize(), tip = bg()->boundingBox().size();
    point.x = std::max(std::min(point.x, window.width - tip.width - kScreenMargin), kScreenMargin);
    point.y = std::min(std::max(point.y, tip.height + kScreenMargin), window.height - kScreenMargin);
    bg()->setPosition(bg()->position() + point - corner());
}

void ItemTipPage::setTipsPosition(float x, float y) {
    if (IsShow()) moveCornerTo(toWindow({x, y}, bg()->scale().x));
}

void ItemTipPage::setTipsPositionX(float x) {
    if (IsShow()) moveCornerTo({toWindow({x, 0}, bg()->scale().x).x, corner().y});
}

void ItemTipPage::setTipsOffsetX(float offset) {
    if (IsShow()) moveCornerTo(corner() + Vec2(offset * bg()->scale().x, 0));
}

}  // namespace vuro
