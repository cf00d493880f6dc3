#pragma once

#include "features/guild/frame/GuildPage.h"

namespace vuro {

// Donating silver, supplies or gold. The day's limits are only shown: the server keeps them.
class FactionContribute final : public GuildPage, public Single<FactionContribute> {
public:
    FactionContribute();

    void showResult(const Value& reply);
    void showTotals(const Value& reply);

    static std::string silverText(int64_t silver);  // in large units

private:
    void fill() override;
    void UpdateItemCount() const;
    void showTotal(int kind, const Value& total);

    int64_t goldGiven_ = 0;  // today
};

}  // namespace vuro
