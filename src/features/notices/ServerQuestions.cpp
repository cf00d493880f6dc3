#include "features/notices/ServerQuestions.h"

#include "network/NetSend.h"
#include "ui/notice/TipsLayer.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/tips.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

TipsLayer& layer() { return TipsLayer::Instance(); }

TipsLayer::Callback sending(std::string request) {
    if (request.empty()) return {};
    return [request = std::move(request)] { NetSendScript(request, {}, kEachTapCounts); };
}

void buyArenaTries(int64_t purchasesLeft, int64_t price) {
    if (purchasesLeft <= 0) return layer().showNoticeMsg("今日的购买次数已满");
    if (price > ObjectManager::myGold()) return layer().showNoticeMsg("元宝不足");
    NetSendScript("vipBuyPVPtimes");
}

}  // namespace

void Confirm_Ui(const Value& record) { layer().showAlertByCountDown(CountDownConfirm::from(record)); }

void Confirm_Ui_1(const Value& record) { layer().showAlertByCountDown_1(CountDownConfirm::from(record)); }

void Confirm_Ui_2(const Value& record) { layer().showAlertByCountDown_2(CountDownConfirm::from(record)); }

void Confirm_Ui_3(const Value& record) { layer().showAlertByCountDown_3(CountDownConfirm::from(record)); }

void Confirm_Ui_End(const Value& record) { tips::withdraw(record["cb"].toText()); }

void s2c_check_msg(const Value& data) {
    if (!data.has("msg")) return;
    tips::ask({.text = ChatColorChange(data["msg"].toText(), 1),
               .onSure = sending(data["yes"].toText()),
               .onCancel = sending(data["no"].toText()),
               .timeout = data["dur"].maybeInt()});
}

void s2c_pvp_times_info(const Value& data) {
    const int64_t price = data["needCoin"].toInt64();
    layer().showWarning(valueToString("你没有足够的挑战次数。购买5次挑战次数需要", price, "元宝，是否购买？"),
                        [price, left = data["leftTimes"].toInt64()] { buyArenaTries(left, price); });
}

}  // namespace vuro
