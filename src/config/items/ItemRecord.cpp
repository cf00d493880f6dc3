#include "config/items/ItemRecord.h"

namespace vuro {

std::optional<ItemRecord> ItemRecord::from(const Value& record) {
    if (!record.isTable()) return std::nullopt;
    const auto field = [&](const char* name, int wireKey) -> const Value& {
        return record.has(name) ? record[name] : record[wireKey];
    };
    return ItemRecord{
        .oid = field("oid", 1).toInt64(),
        .id = field("id", 2).toInt(),
        .count = field("count", 3).toInt(),
        .type = field("type", 4).toInt(),
        .pos = field("pos", 5).toInt(),
        .grid = field("grid", 6).toInt(),
        .quality = field("quality", 7).toInt(),
        .bind = field("bind", 8).toInt(),
        .tr = field("tr", 9).toInt(),
        .ft = field("ft", 10).toInt64(),
        .esra = record["esra"].toInt(),
        .elb = record["elb"].maybeInt(),
        .ela = record["ela"].maybeInt(),
        .petoid = record["petoid"].maybeInt64(),
        .d2 = record["d2"].maybeNumber(),
        .degree = record["degree"].maybeNumber(),
    };
}

Value ItemRecord::toValue() const {
    return Value::table({{"oid", oid},
                         {"id", id},
                         {"count", count},
                         {"type", type},
                         {"pos", pos},
                         {"grid", grid},
                         {"quality", quality},
                         {"bind", bind},
                         {"tr", tr},
                         {"ft", ft},
                         {"esra", esra},
                         {"elb", elb},
                         {"ela", ela},
                         {"petoid", petoid},
                         {"d2", d2},
                         {"degree", degree}});
}

}  // namespace vuro
