#pragma once

#include "features/guild/frame/Rows.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Three shops that sell for contribution.
class FactionShop final : public Page<FactionShop> {
public:
    FactionShop();

    void AddData(const Value& reply);
    void forgetGoods();  // they have been renewed
    void showSample() override;

private:
    struct Good {
        int64_t serial = 0;
        int id = 0, cnt = 1;
        std::optional<int64_t> price;
        bool soldOut = false;
        bool operator==(const Good&) const = default;
    };

    void AfterCreate() override;
    void Reset() override;

    void SetOpenShopIndex(int shop);
    void ShowInfo();
    void drawGood(Button& cell, const Good& good);
    void buy(const Good& good);
    void refresh() const;
    bool isLocked() const;
    const std::vector<Good>& goods() const;

    int _index = 1;
    std::map<int, std::vector<Good>> list;  // by shop; each is asked for once
    std::optional<int64_t> rftm;
    int rfcnt = 0;
    Rows rows_;
};

}  // namespace vuro
