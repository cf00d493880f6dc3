#pragma once

#include "features/guild/frame/Rows.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Who has grabbed how much of one packet.
class HongBaoDesc final : public Page<HongBaoDesc> {
public:
    HongBaoDesc() : Page("HongBaoDesc") {}
    void SetData(const Value& details);
    void showSample() override;

private:
    void AfterCreate() override;

    std::vector<std::pair<std::string, int64_t>> shares_;
    Rows rows_;
};

// The packets that the player has handed out, and those of which he had a share.
class HongBaoJL final : public Page<HongBaoJL> {
public:
    enum Tab { selFHB = 1, selQHB };

    HongBaoJL() : Page("HongBaoJL") {}
    void SetData(const Value& records, Tab tab);
    void showSample() override;

private:
    void AfterCreate() override;

    struct Record {
        int64_t time = 0;
        std::string sender;
        int64_t amount = 0;
    };
    std::vector<Record> data_;
    int tab_ = selQHB;
    Rows rows_;
};

}  // namespace vuro
