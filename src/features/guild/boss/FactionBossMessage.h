#pragma once

#include "features/guild/frame/GuildPage.h"

namespace vuro {

// One boss by its id. Whoever opens it sets `id` and `data`, and calls BackShow.
class FactionBossMessage final : public GuildPage, public Single<FactionBossMessage> {
public:
    struct Data {
        std::optional<int64_t> hp, max_hp;
        std::optional<int> rank, times;
        std::optional<std::string> state;
    };

    FactionBossMessage();
    void BackShow();
    void showSample() override;

    int id = 0;
    Data data;

private:
    void fill() override;
    void Reset() override { id = 0, data = {}; }
    void InitConfData(int bossId);
    void InitData() const;
    void fight() const;
};

}  // namespace vuro
