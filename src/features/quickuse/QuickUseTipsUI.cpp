#include "features/quickuse/QuickUseTipsUI.h"

#include "engine/Tap.h"
#include "features/quickuse/QuickUseUI.h"
#include "model/items/BackpackData.h"
#include "ui/cells/CellImages.h"

namespace vuro {

QuickUseTipsUI::QuickUseTipsUI() : CornerPage("QuickUseTipsUI") {
    button("opBtn", [this] {
        lastTapCountsOnce = true;  // the next offer comes in its place
        if (const auto func = shown_.func) func();
        setDataInfo();
    });
}

bool QuickUseTipsUI::Offer::stands() const { return !item || BackpackData::checkItemByOidPos(*item); }

void QuickUseTipsUI::AfterCreate() {
    takePlace();
    watch(BackpackData::events().changed, [this] {
        if (!shown_.stands()) setDataInfo();
    });
}

void QuickUseTipsUI::addData(std::string title, std::string iconUrl, std::string btnTxt, std::function<void()> func,
                             std::optional<int64_t> item, int seconds) {
    const bool opens = !IsShow() && Show();
    listData_.push_back({std::move(title), std::move(iconUrl), std::move(btnTxt), std::move(func), item, seconds});
    if (opens) setDataInfo();
}

void QuickUseTipsUI::BeforeClose() {
    shown_ = {};
    dropPassing();
}

bool QuickUseTipsUI::isOutranked() const { return QuickUseUI::getInstance().IsShow(); }

void QuickUseTipsUI::dropPassing() {
    std::erase_if(listData_, [](const Offer& offer) { return offer.seconds > 0; });
}

void QuickUseTipsUI::setDataInfo() {
    std::erase_if(listData_, [](const Offer& offer) { return !offer.stands(); });
    if (listData_.empty() || !IsShow()) return Close();
    shown_ = std::move(listData_.front());
    listData_.pop_front();
    Widget& holder = showOffer(shown_.title, true);
    for (const std::string& image : {std::string("godui/base/B_imgitem.png"), shown_.iconUrl})
        addImage(holder, image, holder.size().center())->setScale(0.8f);
    setText("opTxt", shown_.btnTxt);
    get("offer").stopAllActions();
    if (shown_.seconds == 0) return;
    get("offer").after(shown_.seconds, [this] {
        dropPassing();
        setDataInfo();
    });
}

}  // namespace vuro
