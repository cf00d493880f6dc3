#include "features/quickuse/QuickUseTipsUI.h"

#include "ui/cells/CellImages.h"
#include "ui/page/OnTap.h"

namespace vuro {

QuickUseTipsUI::QuickUseTipsUI() : CornerPage("QuickUseTipsUI") {
    button("opBtn", [this] {
        if (isDoubleTap()) return;
        if (const auto func = func_) func();
        setDataInfo();
    });
}

void QuickUseTipsUI::addData(std::string title, std::string iconUrl, std::string btnTxt, std::function<void()> func) {
    const bool opens = !IsShow() && Show();
    listData_.push_back({std::move(title), std::move(iconUrl), std::move(btnTxt), std::move(func)});
    if (opens) setDataInfo();
}

void QuickUseTipsUI::setDataInfo() {
    if (listData_.empty() || !IsShow()) return Close();
    const Offer offer = std::move(listData_.front());
    listData_.pop_front();
    func_ = offer.func;
    Widget& holder = showOffer(offer.title, true);
    for (const std::string& image : {std::string("godui/base/B_imgitem.png"), offer.iconUrl})
        addImage(holder, image, holder.size().center())->setScale(0.8f);
    setText("opTxt", offer.btnTxt);
}

}  // namespace vuro
