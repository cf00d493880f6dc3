#pragma once

#include <set>

#include "base/Value.h"

namespace vuro {

struct GuildRow {
    int64_t id = 0;
    std::string name, c_name;
    int level = 0, count = 0, max_cnt = 0;
    std::optional<std::string> notice;

    static GuildRow from(const Value& record);
};

// The server's guilds, as far as their pages have come.
struct GuildDirectory {
    std::vector<GuildRow> list;
    std::set<int64_t> applylist;
    std::optional<GuildRow> found;  // by a search
    int max = 0;                    // pages
    int cur = 0;                    // the last page that has come

    void AddData(const Value& reply);
    std::optional<int> nextPage() const;
    GuildRow* GetInfoById(int64_t id);  // the one that was found before one of the list
};

}  // namespace vuro
