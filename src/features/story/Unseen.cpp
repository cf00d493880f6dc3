/*
 * Keeps story ids as comma-separated text in a user setting, one for each character and server.
 * putFirst(), append() and remove() start from ids(), which leaves out bad entries, change that
 * copy and pass the whole list to store().
 */
#include "features/story/Unseen.h"

#include <algorithm>

#include "base/Text.h"
#include "base/Value.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "engine/io/Files.h"
#include "features/story/StoryScript.h"
#include "features/story/stage.h"

namespace vuro::stage::Unseen {

namespace {

std::string settingKey() { return valueToString("unseenStories_", MyInfo.charid, "_", MyInfo.serverid); }

void store(const std::vector<int64_t>& ids) {
    std::string text;
    // Ids 7 and 12 become "7,12"; an empty list gives an empty text.
    for (const int64_t id : ids) text += valueToString(text.empty() ? "" : ",", id);
    if (text != getUserString(settingKey())) setUserString(settingKey(), text);
}

std::vector<int64_t> idsWithout(int64_t id) {
    std::vector<int64_t> others = ids();
    std::erase(others, id);
    return others;
}

}  // namespace

// Each once, and only those that exist: there are never more than there are stories.
std::vector<int64_t> ids() {
    std::vector<int64_t> ids;
    for (const std::string& typed : split(getUserString(settingKey()), ",")) {
        const int64_t id = idOf(typed);
        if (id > 0 && Files::exists(StoryScript::pathOf(id)) && std::ranges::count(ids, id) == 0) ids.push_back(id);
    }
    return ids;
}

void putFirst(int64_t id) {
    std::vector<int64_t> all = idsWithout(id);
    all.insert(all.begin(), id);
    store(all);
}

void append(int64_t id) {
    std::vector<int64_t> all = ids();
    // An id that already waits keeps its place here, whereas putFirst() moves it to the front.
    if (std::ranges::count(all, id) > 0) return;
    all.push_back(id);
    store(all);
}

void remove(int64_t id) { store(idsWithout(id)); }

void clear() { store({}); }

}  // namespace vuro::stage::Unseen
