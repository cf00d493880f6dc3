#pragma once

#include "features/guild/frame/GuildPage.h"

namespace vuro {

// Worship, at one of three prices.
class FactionSanders final : public GuildPage, public Single<FactionSanders> {
public:
    FactionSanders();

    void InitData(const Value& reply);
    void showResult(const Value& reply);
    void showSample() override;

private:
    void fill() override;
    void showCoins() const;
    void SendSXToSvr(int level) const;

    int count = 0;  // left today
};

}  // namespace vuro
