/*
 * Keeps uploaded files in a list from oldest to newest and, given a data folder, on disk as well.
 * put writes the file to disk and then hands it to keep, which replaces its namesake and drops
 * files from the front until the room suffices. At construction load passes the saved files
 * through the same keep, so the room holds for them too.
 */
#include "server/features/media/MediaStore.h"

#include <algorithm>
#include <map>

#include "base/PlainName.h"
#include "engine/io/Files.h"

namespace vuro::server {

namespace {

namespace fs = std::filesystem;

constexpr size_t kLongestName = 64;
constexpr size_t kBlock = 4096;  // the least that a file takes, which bounds their number too

}  // namespace

MediaStore::MediaStore(const std::string& dataFolder, std::string_view folder, size_t room) : room_(room) {
    if (dataFolder.empty()) return;
    folder_ = fs::absolute(dataFolder) / folder;
    load();
}

bool MediaStore::isName(std::string_view name) { return name.size() <= kLongestName && isPlainName(name, ""); }

const std::string* MediaStore::find(std::string_view name) const {
    const auto found = std::ranges::find(files_, name, &File::name);
    return found == files_.end() ? nullptr : &found->bytes;
}

bool MediaStore::put(const std::string& name, std::string bytes) {
    // A file larger than the room would make keep drop all the others and then the file itself.
    if (!isName(name) || bytes.size() > room_) return false;
    // Written first, so that a failed write leaves the list as it was.
    if (!folder_.empty() && !Files::write(folder_ / name, bytes)) return false;
    keep({name, std::move(bytes)});
    return true;
}

void MediaStore::load() {
    std::error_code ignored;
    // Sorted by write time, since keep takes the order of its calls for the age. Several files may
    // share a time, hence the multimap.
    std::multimap<fs::file_time_type, fs::path> byAge;
    for (const auto& entry : fs::directory_iterator(folder_, ignored)) {
        if (isName(entry.path().filename().string())) byAge.emplace(entry.last_write_time(ignored), entry.path());
    }
    for (const auto& [time, path] : byAge) {
        if (auto bytes = Files::read(path.string())) keep({path.filename(), std::move(*bytes)});
    }
}

void MediaStore::keep(File file) {
    files_.remove_if([&](const File& other) { return other.name == file.name; });
    files_.push_back(std::move(file));
    while (usedRoom() > room_) {
        if (!folder_.empty()) Files::removeFile(folder_ / files_.front().name);
        files_.pop_front();
    }
}

size_t MediaStore::usedRoom() const {
    size_t used = 0;
    // A file of 100 bytes counts as 4096, so a room of 65536 holds at most 16 files.
    for (const File& file : files_) used += std::max(file.bytes.size(), kBlock);
    return used;
}

}  // namespace vuro::server
