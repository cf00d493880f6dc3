#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace vuro {

// A key or an after-action, split at every underscore. Parts count from 1; an empty one is present.
class LinkParts {
public:
    explicit LinkParts(std::string_view text);

    size_t size() const { return parts_.size(); }
    bool has(size_t part) const { return part >= 1 && part <= size(); }
    std::string text(size_t part, std::string_view otherwise = {}) const;
    std::optional<int64_t> number(size_t part) const;  // nothing when it is absent or no whole number
    std::optional<int> smallNumber(size_t part) const;
    int64_t count(size_t part) const { return number(part).value_or(0); }
    void dropFirst() { parts_.erase(parts_.begin()); }

private:
    std::vector<std::string> parts_;
};

struct Link {
    LinkParts key, extra;
    std::optional<int> taskId;
};

// Shows the notice unless `allowed`, and answers `allowed`.
bool allowedOrTell(bool allowed, std::string_view notice);
bool needsGuild();

}  // namespace vuro
