#include "features/links/Link.h"

#include <charconv>

#include "base/Text.h"
#include "model/guild/Guild.h"
#include "ui/notice/Tell.h"

namespace vuro {

LinkParts::LinkParts(std::string_view text) {
    if (!text.empty()) parts_ = split(text, "_");
}

std::string LinkParts::text(size_t part, std::string_view otherwise) const {
    return has(part) ? parts_[part - 1] : std::string(otherwise);
}

std::optional<int64_t> LinkParts::number(size_t part) const {
    const std::string digits = text(part);
    const char* const last = digits.data() + digits.size();
    int64_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), last, value);
    return error == std::errc() && end == last ? std::optional(value) : std::nullopt;
}

std::optional<int> LinkParts::smallNumber(size_t part) const {
    const std::optional<int64_t> value = number(part);
    return value && std::in_range<int>(*value) ? std::optional<int>(*value) : std::nullopt;
}

bool allowedOrTell(bool allowed, std::string_view notice) {
    if (!allowed) tell(notice);
    return allowed;
}

bool needsGuild() { return allowedOrTell(Guild::GetFactionId() > 0, "你还没有帮派，请先加入帮派"); }

}  // namespace vuro
