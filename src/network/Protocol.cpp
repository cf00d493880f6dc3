#include "network/Protocol.h"

#include <algorithm>

namespace vuro {

namespace {

constexpr ProtocolEntry kProtocol[] = {
#define MESSAGE(name, code, handler) {#name, name, handler},
#include "network/ProtocolTable.inc"
#undef MESSAGE
};

static_assert(std::ranges::adjacent_find(kProtocol, std::ranges::greater_equal(), &ProtocolEntry::code) ==
                  std::end(kProtocol),
              "the codes must rise from row to row");

}  // namespace

std::span<const ProtocolEntry> protocol() { return kProtocol; }

const ProtocolEntry* findProtocolEntry(int code) {
    const auto* found = std::ranges::lower_bound(kProtocol, code, std::less<int>(), &ProtocolEntry::code);
    return found != std::end(kProtocol) && found->code == code ? found : nullptr;
}

std::string_view getProtocolName(const Value& code) {
    const ProtocolEntry* entry = findProtocolEntry(code.toInt());
    return entry ? entry->name : "";
}

}  // namespace vuro
