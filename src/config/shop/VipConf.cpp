#include "config/shop/VipConf.h"

#include "base/Value.h"

namespace vuro {

std::string VipConf::objectionToBuying(int column, int level, int64_t boughtToday) {
    const auto allowsMore = [&](int vip) { return boughtToday < getVipInfo(vip, column); };
    if (allowsMore(level)) return {};
    while (level < max && !allowsMore(level)) ++level;
    if (!allowsMore(level)) return "今天不能再购买了";
    return valueToString(boughtToday > 0 ? "今天不能再购买了，" : "", "VIP", level, "可以买更多次");
}

}  // namespace vuro
