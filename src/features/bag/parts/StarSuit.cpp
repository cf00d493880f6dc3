#include "features/bag/parts/StarSuit.h"

#include <climits>

#include "config/combat/AbilityTexts.h"
#include "config/items/ItemsConf.h"
#include "config/items/equipment/SuitConf.h"
#include "features/bag/parts/ItemSlot.h"
#include "ui/cells/CellImages.h"
#include "ui/page/OnTap.h"
#include "ui/page/PageParts.h"

namespace vuro {
namespace {

constexpr int kPieces = 6, kLeastLevel = 50;
constexpr float kOverlap = 30, kLineHeight = 30;
constexpr int kFirstStarOrder = 20;

// Each star lies under the one before it.
void lineUpStars(Node& panel, int count, const char* image, const char* lastImage, int order) {
    panel.removeChildren();
    float width = 0;
    for (int star = 1; star <= count; ++star) {
        const float x = star == 1 ? 0 : width - kOverlap;
        ImageView* view = addImage(panel, star == count ? lastImage : image, {x, panel.height() / 2}, order--);
        view->setAnchor({0, 0.5});
        width = x + view->width();
    }
    panel.setSize({width, panel.height()});
    panel.setVisible(count > 0);
    panel.setOrder(order);
}

std::string bonusText(const ShengXingSuitRow& row, int equipLevel) {
    const auto [name, value] = Func::getAbilityByIndex(row.attrIndex + 1, row.amount(equipLevel));
    return valueToString(name, "增加：", value, "(", row.param1, "*最低装备等级[", equipLevel, "]/", row.param3, "+",
                         row.param2, ")");
}

// The lines stand on the link at the bottom; the box grows downwards from its top edge.
void stackLines(const PageParts& doll, const std::vector<Node*>& linesFromTop) {
    float y = doll.get("sxTipsNpcTxt").position().y;
    for (auto line = linesFromTop.rbegin(); line != linesFromTop.rend(); ++line) (*line)->setY(y += kLineHeight);
    Widget& box = doll.get("shengXingBg");
    const float top = box.boundingBox().top();
    box.setSize({box.width(), y + kLineHeight});
    box.setY(top - box.height());
}

void setShengXingTipsPanel(const PageParts& doll, const StarSuit& suit, int level) {
    doll.setText("sxTipsTitleTxt", valueToString("【全身星级+", level, "】"));
    doll.setText("sxTipsJhTxt", level == suit.current ? "已激活" : "未激活");
    doll.setText("sxTipsLvTxt", valueToString("穿上6件星级+", level, "的装备即可激活"));
    std::vector<Node*> lines{&doll.get("sxTipsTitleTxt"), &doll.get("sxTipsJhTxt"), &doll.get("sxTipsLvTxt")};
    Widget& bonuses = doll.get("sxTipArrtTxtPanel");
    bonuses.removeChildren();
    for (const ShengXingSuitRow& row : ShengXingSuitConf::getInfo(suit.job, level)) {
        Widget* line = bonuses.add(doll.get("sxTipsAttrTxt").cloneAs<Widget>(), 0, "txtBonus");
        line->setVisible(true);
        line->setText(bonusText(row, suit.equipLevel));
        lines.push_back(line);
    }
    stackLines(doll, lines);
    Widget& tips = doll.get("shengXingTipsPanel");
    tips.setVisible(true);
    onTap(tips, [&tips] { tips.setVisible(false); });
}

}  // namespace

StarSuit StarSuit::of(const ItemTable& worn, int jobClass) {
    int pieces = 0, level = INT_MAX, stars = INT_MAX;
    for (const auto& [oid, record] : worn) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
        if (!row || row->type != g_ITEM_TYPE_ZHUANG_BEI) continue;
        ++pieces;
        level = std::min(level, row->level);
        stars = std::min(stars, record.esra);
    }
    if (pieces < kPieces || level < kLeastLevel) {
        stars = 0;
        level = kLeastLevel;
    }
    return {jobClass, ShengXingSuitConf::getNowLevel(jobClass, stars), ShengXingSuitConf::getNextLevel(jobClass, stars),
            level};
}

void drawStarSuit(const PageParts& doll, const StarSuit& suit) {
    Widget &lit = doll.get("curSxSuitPanel"), &grey = doll.get("nextSxSuitPanel");
    lineUpStars(lit, suit.current, "godui/base/icon_xingliang.png", "godui/base/icon_xingbig.png", kFirstStarOrder);
    lineUpStars(grey, suit.next - suit.current, "godui/base/icon_xinghui.png", "godui/base/icon_xinghui.png",
                kFirstStarOrder - suit.current);
    const float shared = lit.isVisible() && grey.isVisible() ? kOverlap : 0;
    lit.setX((doll.get("shengXingPanel").width() - lit.width() - grey.width() + shared) / 2);
    grey.setX(lit.position().x + lit.width() - shared);
    onTap(lit, [&doll, suit] { setShengXingTipsPanel(doll, suit, suit.current); });
    onTap(grey, [&doll, suit] { setShengXingTipsPanel(doll, suit, suit.next); });
}

}  // namespace vuro
