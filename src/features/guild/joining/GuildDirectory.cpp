/*
 * Gathers the pages of the guild list into one list without doubles and tells which page comes
 * next.
 */
#include "features/guild/joining/GuildDirectory.h"

#include <algorithm>

#include "base/Find.h"

namespace vuro {

GuildRow GuildRow::from(const Value& record) {
    return {.id = record["id"].toInt64(),
            .name = record["name"].toText(),
            .c_name = record["c_name"].toText(),
            .level = record["level"].toInt(),
            .count = record["count"].toInt(),
            .max_cnt = record["max_cnt"].toInt(),
            .notice = record.has("notice") ? std::optional(record["notice"].toText()) : std::nullopt};
}

void GuildDirectory::AddData(const Value& reply) {
    // Set before cur, because nextPage() needs it: a first reply with max 5 and no cur counts as
    // page 1.
    max = reply["max"].toInt(max);
    // Never goes back: after page 2, a late page 1 leaves cur at 2.
    cur = std::max(cur, reply["cur"].toInt(nextPage().value_or(cur)));
    for (const Value& record : reply["list"].items()) {
        GuildRow row = GuildRow::from(record);
        if (std::ranges::count(list, row.id, &GuildRow::id) == 0) list.push_back(std::move(row));
    }
}

std::optional<int> GuildDirectory::nextPage() const { return cur < max ? std::optional(cur + 1) : std::nullopt; }

// The pointer may go stale when AddData() lengthens the list or found is reset, so it isn't for
// keeping.
GuildRow* GuildDirectory::GetInfoById(int64_t id) {
    if (found && found->id == id) return &*found;
    return findEntry(list, id, &GuildRow::id);
}

}  // namespace vuro
