#include "config/shop/VipConf.h"

#include "base/Value.h"

namespace vuro {

std::string VipConf::objectionToBuying(int column, int level, int64_t boughtToday) {
    const auto allowsMore = [&](int vip) { return boughtToday < getVipInfo(vip, column); };
    if (allowsMore(level)) return {};
    while (level < max && !allowsMore(level)) ++level;
    return allowsMore(level) ? valueToString("今天不能再购买了，VIP", level, "可以买更多次") : "今天不能再购买了";
}

}  // namespace vuro
