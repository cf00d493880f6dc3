/*
 * Turns a fighter's statuses and points into display text for tips. listed joins status records
 * with their configuration rows, and the joined entries then go to paragraph, which gives long
 * markup with an inline icon, or to compact, which gives a short form. Both build on the same
 * small helpers for colour, duration and stacks, and no state is kept between calls.
 */
#include "features/battle/popups/StatusTexts.h"

#include "base/Text.h"
#include "engine/io/Files.h"
#include "features/battle/panel/CombatWidgets.h"

namespace vuro::StatusTexts {

namespace {

// The first two are marker values in a status's round field, not counts of rounds; the last two
// are indexes into kCategories.
constexpr int kPermanent = 99, kBlessing = 100, kGain = 1, kLastingGain = 6;

struct Category {
    std::string_view name, color;
};

constexpr Category kCategories[] = {{"全部"},
                                    {"增益", "0x76F338FF"},
                                    {"负面", "0xFF0000FF"},
                                    {"免疫", "0xFFD802FF"},
                                    {"封印", "0xFF1FFCFF"},
                                    {"陷阱", "0xFF0000FF"},
                                    {"永益", "0x76F338FF"},
                                    {"其他", "0xFFFF00FF"}};

std::string inColor(std::string_view color, std::string_view text) {
    return valueToString("<color=", color, ">", text, "</color>");
}

// Configured types know nothing of the lasting gain at index 6, so types from 6 up move one place
// along: 5 stays 5, 6 becomes 7.
int categoryOfType(int tipstype) { return tipstype >= kLastingGain ? tipstype + 1 : tipstype; }

// The range test also guards the table index, so an unknown type gives no label.
std::string label(int category) {
    if (category <= kEveryCategory || category > kLastCategory) return "";
    return "," + inColor(kCategories[category].color, kCategories[category].name);
}

// The markers must be tested before the count is printed. Otherwise round 3 with maxround 5 reads
// 持续3~5回合, and with maxround 3 just 持续3回合.
std::string duration(const FighterTipStatus& status) {
    if (status.round == kPermanent) return "永久被动";
    if (status.round == kBlessing) return "加持效果";
    const std::string most = status.maxround != status.round ? valueToString("~", status.maxround) : "";
    return valueToString("持续", status.round, most, "回合");
}

std::string stacks(int count, int most) { return valueToString("(叠加", count, "/", most, ")"); }

// Only when both numbers are -1 are they shown as unknown.
std::string share(std::string_view title, int64_t now, int64_t most) {
    return now == -1 && most == -1 ? valueToString(title, " ?/?") : valueToString(title, now, "/", most);
}

}  // namespace

// A gain whose round is 99 or 100 is filed as lasting, which the configured type alone cannot
// tell.
int Listed::category() const {
    return row->tipstype == kGain && status.round >= kPermanent ? kLastingGain : categoryOfType(row->tipstype);
}

std::string Listed::icon() const { return skillIconPath(row->tipsicon); }

bool Listed::hasIcon() const { return Files::exists(icon()); }

std::vector<Listed> listed(const std::vector<FighterTipStatus>& statuses) {
    std::vector<Listed> entries;
    for (const FighterTipStatus& status : statuses) {
        // The entry copies the status but only points at the configuration row, so that row must
        // outlive it.
        const StatusRow* row = StatusConf::getStatusInfo(Value(status.id).toInt());
        if (row && row->tipsicon > 0) entries.push_back({status, row});
    }
    return entries;
}

std::string life(const FighterTipInfo& info) { return share("生命值:", info.hp, info.maxhp); }

std::string skillPoints(const FighterTipInfo& info) { return share("技能值:", info.sp, info.maxsp); }

// There is no range check here: pass 0 to kLastCategory.
std::string_view categoryName(int category) { return kCategories[category].name; }

std::string paragraph(const Listed& entry, std::string_view imageName) {
    const FighterTipStatus& status = entry.status;
    // The larger of cnt and mc serves as the limit, so the count never exceeds it: cnt 4 with mc 3
    // reads 4/4.
    return valueToString("<img=\"", entry.icon(), "\" NAME=\"", imageName, "\" w=\"25\" h=\"25\"> ",
                         inColor("0x76C4D9FF", entry.row->name),
                         status.mc > 1 ? stacks(status.cnt, std::max(status.cnt, status.mc)) : "", " \n",
                         duration(status), label(entry.category()),
                         status.noqs ? inColor("0xC878E8FF", "(不可驱散)") : "", "\n", entry.row->desc, "\n");
}

std::string compact(const Listed& entry) {
    const FighterTipStatus& status = entry.status;
    // Here the label comes from the configured type alone, so a permanent gain still reads 增益,
    // unlike in paragraph.
    return valueToString(entry.row->name, status.cnt > 1 ? stacks(status.cnt, status.mc) : "", "\n", duration(status),
                         label(categoryOfType(entry.row->tipstype)), "\n", entry.row->desc);
}

}  // namespace vuro::StatusTexts
