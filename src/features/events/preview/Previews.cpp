/*
 * Stores announcements by event id, keeps their hub entries in step, and splits descriptions into
 * headings and text. A record is stored before changed is raised, so listeners read the new
 * description.
 */
#include "features/events/preview/Previews.h"

#include <utility>

#include "base/Text.h"
#include "model/rewards/RewardHub.h"

namespace vuro {

void Previews::setRecord(const Value& record) {
    const int64_t id = record["2"].toInt64();
    if (id == 0) return;
    yghdAllData[id] = record["5"].toText();
    if (record["1"].toInt() == 1) {
        RewardHub::addAwardType(RewardType::yghdIndex, false, id, record["6"].toText());
    } else {
        // Just the hub entry goes; the description stays in yghdAllData until reset.
        RewardHub::delAwardType(RewardType::yghdIndex, id);
    }
    changed(id);
}

Previews& previews() {
    static Previews all;
    return all;
}

std::vector<PreviewSegment> previewSegments(std::string_view description) {
    std::vector<PreviewSegment> segments;
    for (const std::string& piece : split(description, "</title>")) {
        if (piece.starts_with("<title>")) {
            segments.push_back({true, replaceAll(piece, "<title>", "")});
            continue;
        }
        // Text before the first opening tag is plain, and what follows is a heading:
        // "a<title>b</title>c" gives a as text, b as heading, c as text.
        bool isHeading = false;
        for (const std::string& part : split(piece, "<title>"))
            segments.push_back({std::exchange(isHeading, true), part});
    }
    return segments;
}

}  // namespace vuro
