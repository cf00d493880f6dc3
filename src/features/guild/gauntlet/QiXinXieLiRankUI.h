#pragma once

#include "features/guild/frame/RankList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The fastest in the guild's co-op event.
class QiXinXieLiRankUI final : public Page<QiXinXieLiRankUI> {
public:
    QiXinXieLiRankUI();

    void s2c_S51(const Value& data);
    void showSample() override;

private:
    RankList list_;
};

}  // namespace vuro
