#include "features/lineup/Assistants.h"

#include <algorithm>

#include "core/func/Times.h"
#include "features/battle/results/CampData.h"
#include "model/pets/StarGeneralData.h"

namespace vuro {

namespace {

constexpr int kFreeThisWeek = 1, kFreeForGood = 2;

struct Term {
    std::string text;
    int power = 0;
};

std::optional<Term> termOf(const StarGeneralRecord& record) {
    if (record.free_type == kFreeThisWeek) return Term{"本周免费", 2};
    if (record.free_type == kFreeForGood) return Term{"永久免费", 3};
    if (record.endtime == StarGeneralRecord::kForGood) return Term{"永 久", 4};
    const int64_t days = Func::daysUntil(record.endtime);
    return days > 0 ? std::optional(Term{valueToString(days, "天"), 1}) : std::nullopt;
}

}  // namespace

std::vector<Assistant> listAssistants(int jobType, bool withCampHealth) {
    std::vector<Assistant> assistants;
    for (const StarGeneralRow& row : StarGeneralConf::data()) {
        const StarGeneralRecord* record = StarGeneralData::getInstance().getInfoByIndex(row.id);
        const auto term = record ? termOf(*record) : std::nullopt;
        if (!term || (jobType != 0 && row.job != jobType)) continue;
        const bool isDead = withCampHealth && CampData::getInstance().isPetDead(record->oid);
        assistants.push_back({&row, record->oid, term->text, term->power, isDead});
    }
    std::ranges::stable_sort(assistants, {},
                             [](const Assistant& one) { return std::pair(one.isDead, -int64_t{one.sortPower}); });
    return assistants;
}

const StarGeneralRow* generalOfOid(int64_t oid) {
    return oid > 0 ? StarGeneralConf::getInfoByIndex(StarGeneralData::getInstance().getIndexByOid(oid)) : nullptr;
}

std::string headImageOf(const StarGeneralRow& general) { return valueToString("roleIcon/", general.shape, ".png"); }

}  // namespace vuro
