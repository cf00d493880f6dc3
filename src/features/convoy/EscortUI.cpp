#include "features/convoy/EscortUI.h"

#include <algorithm>
#include <cmath>

#include "config/items/ItemsConf.h"
#include "config/world/activities/EscortQualityConf.h"
#include "features/convoy/EscortLogUI.h"
#include "features/convoy/EscortPlayerListUI.h"
#include "features/convoy/EscortSelectUI.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr float kOverlapDistance = 60;

Convoy& convoy() { return Convoy::getInstance(); }

std::string nodeNameOf(int64_t charid) { return valueToString("cart", charid); }

std::string lootOf(const ConvoyCart& cart) {
    const EscortQualityRow& grade = *EscortQualityConf::getQualityByQuality(cart.quality);
    std::string lines;
    for (const auto& [itemId, count] : cart.rob == 0 ? grade.reward1 : grade.reward2) {
        if (const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId))
            lines += valueToString(item->name, "x", count, "\n");
    }
    return lines;
}

}  // namespace

EscortUI::EscortUI() : Page("EscortUI") {
    setReopenedAfterFight();
    button("closeBtn", [this] { leave(); });
    button("closeRob", [this] { get("robLayer").setVisible(false); });
    button("robBtn", [this] {
        get("robLayer").setVisible(false);
        NetSendScript("c2s_robConvoy", Value::table({{"charid", robTarget_}}));
    });
    button("escortBtn", [this] {
        if (robTimes >= EscortQualityConf::kEscortsADay) return tell("今日的护送次数已满");
        EscortSelectUI::getInstance().Show();
    });
    button("logBtn", [this] { showLog(); });
}

void EscortUI::showSample() {
    if (!Show()) return;
    convoy().testEscort();
}

void EscortUI::AfterCreate() {
    watch(convoy().cartsChanged, [this] { updateEscortLines(); });
    watch(convoy().countsTold, [this](int escorts, int robberies) { updateCountTimes(escorts, robberies); });
    NetSendScript("c2s_getPlayerConvoyCount");
    updateCountTimes(0, 0);
    NetSendScript("c2s_getConvoyList", {}, kEachTapCounts);  // closing has ended the news
    removeAllPath();
    checkShowRedNote();
}

void EscortUI::leave() {
    if (IsShow()) NetSendScript("c2s_playerCloseConvoyUI");
    Close();
    EscortPlayerListUI::getInstance().Close();
    EscortLogUI::getInstance().Close();
    EscortSelectUI::getInstance().Close();
}

void EscortUI::updateCountTimes(int escorts, int robberies) {
    robTimes = escorts;
    get("escortBtn").setBright(escorts < EscortQualityConf::kEscortsADay);
    setText("escortCountTxt", valueToString("护送剩余次数:", int64_t{EscortQualityConf::kEscortsADay} - escorts));
    setText("escortTimeTxt_1", valueToString("抢夺剩余次数:", int64_t{EscortQualityConf::kRobberiesADay} - robberies));
}

CartNode* EscortUI::nodeOf(int64_t charid) const { return get("playerLayer").child<CartNode>(nodeNameOf(charid)); }

void EscortUI::updateEscortLines() {
    const auto carts = convoy().cartsToShow();
    for (Node* node : get("playerLayer").children()) {
        if (std::ranges::count(carts, static_cast<CartNode*>(node)->cart.charid, &ConvoyCart::charid) == 0)
            node->remove();
    }
    removeAllPath();
    for (const ConvoyCart* cart : carts) createEscortLines(*cart);
    if (const ConvoyCart* own = convoy().find(OwnPlayer::getInstance().charId())) convoy().addLogData(*own);
    checkShowRedNote();
}

void EscortUI::createEscortLines(const ConvoyCart& cart) {
    CartNode* node = nodeOf(cart.charid);
    if (!node) {
        const auto made = make<CartNode>([this](CartNode& tapped) { checkShowRobUI(tapped); });
        node = get("playerLayer").add(made, 0, nodeNameOf(cart.charid));
    }
    node->start(cart);
    if (cart.isOwn()) followOwnCart(*node);
}

void EscortUI::followOwnCart(CartNode& node) {
    createLines(get("posLayer"), node.route, node.travelled());
    node.arrived = [this] { removeAllPath(); };
    node.moved = [this, &node] {
        const int64_t left = node.secondsLeft();
        setText("escortTimeTxt", left > 0 ? valueToString(left, "秒后到达") : "");
        get("Image_21_1").setVisible(left > 0);
        if (!node.cart.standsStill()) removePassedMarkers(get("posLayer"), node.travelled());
    };
    node.moved();
}

void EscortUI::removeAllPath() {
    get("posLayer").removeChildren();
    setText("escortTimeTxt", "");
    get("Image_21_1").setVisible(false);
}

void EscortUI::checkShowRobUI(CartNode& tapped) {
    if (tapped.cart.isGuarded()) return tell("系统保护中...");
    EscortPlayerListUI& chooser = EscortPlayerListUI::getInstance();
    chooser.removeAllPlayer();
    bool overlaps = false;
    for (Node* other : get("playerLayer").children()) {
        const Vec2 gap = other->position() - tapped.position();
        if (other == &tapped || std::hypot(gap.x, gap.y) >= kOverlapDistance) continue;
        chooser.addPlayer(static_cast<CartNode*>(other)->cart);
        overlaps = true;
    }
    if (overlaps) {
        chooser.addPlayer(tapped.cart);
        chooser.Show();
    } else if (tapped.cart.isOwn()) {
        tell("护送中...");
    } else {
        showRobUI(tapped.cart.charid);
    }
}

void EscortUI::showRobUI(int64_t charid) {
    if (!IsShow()) return;
    const CartNode* node = nodeOf(charid);
    if (!node || node->cart.level <= 0) return tell("该玩家不能进行抢夺");
    const ConvoyCart& cart = node->cart;
    robTarget_ = charid;
    get("robLayer").setVisible(true);
    setText("nameTxt", cart.name);
    setText("lvTxt", valueToString("等级:", cart.level));
    get<ImageView>("head").load(valueToString("newui/escort/qa", cart.quality, ".png"));
    get("descTxt").stopAllActions();
    switch (node->status) {
        case CartStatus::None: return setText("descTxt", lootOf(cart));
        case CartStatus::Fighting: return setText("descTxt", "正在战斗中...");
        case CartStatus::Protected: return playerSafeTimeCd(cart.safeSecondsLeft());
        case CartStatus::Immune: return setText("descTxt", "该玩家已激活强制保护\n状态，无法再被抢夺.");
    }
}

void EscortUI::playerSafeTimeCd(int64_t seconds) {
    const auto write = [this, seconds](int64_t passed) {
        const int64_t left = std::max<int64_t>(seconds - passed, 0);
        setText("descTxt", valueToString("该玩家处于系统保护时\n间,", left, "秒后可以抢夺"));
        return left > 0;
    };
    if (write(0)) everySecond(get("descTxt"), write);
}

void EscortUI::showLog() {
    convoy().isShowRedNote = false;
    checkShowRedNote();
    if (convoy().logData.empty()) return tell("无日志");
    EscortLogUI::getInstance().initLogData(convoy().logData);
    EscortLogUI::getInstance().Show();
}

void EscortUI::checkShowRedNote() { Func::SetRedCircle(&get("logBtn"), convoy().isShowRedNote); }

}  // namespace vuro
