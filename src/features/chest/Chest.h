#pragma once

#include "config/shop/ChestConf.h"
#include "features/chest/ChestData.h"
#include "ui/page/BasePage.h"

namespace vuro {

class Carousel;

// Sells draws from the chest that stands in the middle of its carousel.
class Chest final : public Page<Chest> {
public:
    Chest();

    void setSelect(int box);  // for the next opening
    void showSample() override;

    static inline int type = ChestConf::kSilver;                          // the box of the last draw
    static inline std::function<bool()> isAwaited = [] { return true; };  // what it brings

private:
    enum class Draw { Free, One, Many };

    void AfterCreate() override;
    void BeforeClose() override;

    void updateSelect();
    void updateDownTimer();
    void drawFreeDraws(const ChestConf::Row& row, const ChestData::Times& times);
    void drawHotItems(const ChestData::HotItems& hot);
    void draw(Draw kind);

    int select_ = ChestConf::kSilver;
    bool wasFree_ = false;  // the button to buy has taken the place of the free one, where the finger still is
    Carousel* carousel_ = nullptr;
    std::optional<ChestData::HotItems> shownHot_;
};

}  // namespace vuro
