#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

// What the server announces of coming events, each under an entry of the hub.
struct Previews {
    void setRecord(const Value& record);
    void reset() { yghdAllData.clear(); }

    std::map<int64_t, std::string> yghdAllData;  // the descriptions, by event id
    Signal<int64_t> changed;
};

Previews& previews();

struct PreviewSegment {
    bool isHeading = false;
    std::string text;
    bool operator==(const PreviewSegment&) const = default;
};

// Headings stand between "<title>" and "</title>".
std::vector<PreviewSegment> previewSegments(std::string_view description);

}  // namespace vuro
