#pragma once

#include <functional>

#include "features/guild/frame/GuildPage.h"

namespace vuro {

// Worship, at one of three prices.
class FactionSanders final : public GuildPage, public Single<FactionSanders> {
public:
    FactionSanders();

    void requestShow();  // it opens with the answer
    void InitData(const Value& reply);
    void showResult(const Value& reply);
    void showSample() override;

private:
    void fill() override;
    void showCoins() const;
    void SendSXToSvr(int level) const;

    std::function<void()> openWhenTold_;
    int count = 0;  // left today
};

}  // namespace vuro
