#pragma once

#include "config/social/HongBaoConf.h"
#include "features/guild/frame/Rows.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Hands out a red packet to the guild.
class HongBaoFHB final : public Page<HongBaoFHB> {
public:
    HongBaoFHB();
    void showSample() override { Show(); }

private:
    void AfterCreate() override;
    void UpdateIndex() const;  // the player's gold
    void send();

    const std::vector<const HongBaoConf::Row*> data_ = HongBaoConf::getInfoBySouce(0);
    size_t chosen_ = 0;
    Rows rows_;
};

}  // namespace vuro
