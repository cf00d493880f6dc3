#pragma once

#include <deque>

#include "features/quickuse/CornerPage.h"

namespace vuro {

// Any feature's offers, one at a time. Those that still wait when it is closed come with the next one.
class QuickUseTipsUI final : public CornerPage, public Single<QuickUseTipsUI> {
public:
    QuickUseTipsUI();

    // An offer of an item of the bag goes with it.
    void addData(std::string title, std::string iconUrl, std::string btnTxt, std::function<void()> func,
                 std::optional<int64_t> item = {});
    void showSample() override { addData("领取升级礼包", "res/itemsIcon/2000116.png", "领 取", {}); }

private:
    struct Offer {
        std::string title, iconUrl, btnTxt;
        std::function<void()> func;
        std::optional<int64_t> item;

        bool stands() const;
    };

    void AfterCreate() override;
    void BeforeClose() override { shown_ = {}; }
    void Reset() override { listData_.clear(); }
    void setDataInfo();

    std::deque<Offer> listData_;
    Offer shown_;
};

}  // namespace vuro
