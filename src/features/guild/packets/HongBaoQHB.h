#pragma once

#include "features/guild/frame/Rows.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The guild's red packets that the player can still grab.
class HongBaoQHB final : public Page<HongBaoQHB> {
public:
    HongBaoQHB();

    void ChatQHB(int64_t packetId) const;  // grabs the one that a chat line offers
    void SetData(const Value& packets);
    void DeleteHongBao(int64_t packetId);
    void showSample() override;

private:
    void AfterCreate() override;

    struct Packet {
        int64_t id = 0;
        std::string sender, wish;
    };
    std::vector<Packet> data_;
    Rows rows_;
};

}  // namespace vuro
