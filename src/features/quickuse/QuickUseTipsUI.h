#pragma once

#include <deque>

#include "features/quickuse/CornerPage.h"

namespace vuro {

// Any feature's offers, one at a time, when the quick-use pop-up has none. Those that still wait when it is closed come
// with the next one.
class QuickUseTipsUI final : public CornerPage, public Single<QuickUseTipsUI> {
public:
    QuickUseTipsUI();

    // An offer of an item of the bag goes with it. One with `seconds` also goes by itself after so long, or when the
    // pop-up is closed, and so do all like it that still wait.
    void addData(std::string title, std::string iconUrl, std::string btnTxt, std::function<void()> func,
                 std::optional<int64_t> item = {}, int seconds = 0);
    void showSample() override { addData("领取升级礼包", "res/itemsIcon/2000116.png", "领 取", {}); }

private:
    struct Offer {
        std::string title, iconUrl, btnTxt;
        std::function<void()> func;
        std::optional<int64_t> item;
        int seconds = 0;

        bool stands() const;
    };

    void AfterCreate() override;
    void BeforeClose() override;
    void Reset() override { listData_.clear(); }
    bool isOutranked() const override;
    void setDataInfo();
    void dropPassing();

    std::deque<Offer> listData_;
    Offer shown_;
};

}  // namespace vuro
