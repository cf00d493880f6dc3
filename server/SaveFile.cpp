/*
 * Keeps the world as JSON text in one file, with the text of the save before it in a spare. A
 * caller takes the lock, reads once and then writes. The last text known to be good is held in
 * memory: it becomes the spare before a new one replaces the main file. When the main file is
 * missing or refused, reading goes on from the spare.
 */
#include "server/SaveFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "base/Json.h"
#include "base/Log.h"
#include "engine/io/Files.h"

namespace vuro::server {

namespace {

namespace fs = std::filesystem;

constexpr int kVersion = 2;  // the first files had none

bool flushToDisk(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    const bool flushed = fsync(file) == 0;
    close(file);
    return flushed;
}

// The draft is flushed before it is moved over the path, so a crash leaves the old text or the new
// one, not half of it. Flushing the folder then makes the move itself last. An old draft has to go
// first, since append() would add to it.
bool replaceDurably(const std::string& path, std::string_view text) {
    const std::string draft = path + ".draft";
    Files::removeFile(draft);
    if (Files::append(draft, text) && flushToDisk(draft) && Files::move(draft, path))
        return flushToDisk(fs::path(path).parent_path());
    Files::removeFile(draft);  // on a full disk it would take the last room
    return false;
}

// A failed check doesn't count as missing, or an unreachable save would be taken for a new world.
bool isMissing(const std::string& path) {
    std::error_code failure;
    return !fs::exists(path, failure) && !failure;
}

}  // namespace

SaveFile::SaveFile(const std::string& folder)
    : path_(fs::absolute(folder) / "accounts.json"), spare_(path_ + ".last") {}

SaveFile::~SaveFile() {
    if (lock_ >= 0) close(lock_);
}

// The lock is on the folder itself, so that a full disk can't refuse it, and the system drops it after a crash.
bool SaveFile::lock() {
    const std::string folder = fs::path(path_).parent_path();
    Files::createFolder(folder);
    lock_ = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Only a lock held by another refuses the start; a folder that can't be opened or locked for
    // other reasons lets the server go on without one.
    if (lock_ < 0 || flock(lock_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
    cclogex("server: another server is running on ", folder, "; stop it, or choose another folder");
    return false;
}

bool SaveFile::read(const std::function<bool(const Value&)>& restore) {
    const bool isGone = isMissing(path_);
    if (isGone && isMissing(spare_)) return true;
    const auto text = Files::read(path_);
    const Value content = parseJson(text.value_or("")).value_or(Value());
    if (content["version"].toInt() > kVersion) {
        cclogex("server: ", path_, " was written by a newer server");
        return false;
    }
    if (restore(content)) {
        written_ = text.value_or("");
        return true;
    }
    // A file that exists but can't be read is left alone, since its content may be good. The spare
    // steps in only for one that was read and refused, or that is gone.
    if (text || isGone) return fallBack(text, restore);
    cclogex("server: ", path_, " can't be read");
    return false;
}

bool SaveFile::fallBack(const std::optional<std::string>& damaged, const std::function<bool(const Value&)>& restore) {
    const std::string text = Files::read(spare_).value_or(""), aside = path_ + ".damaged";
    if (!restore(parseJson(text).value_or(Value()))) {
        cclogex("server: neither ", path_, " nor its copy, ", spare_, ", can be read; mend or remove them");
        return false;
    }
    // The damaged text must be stored aside before the spare's text overwrites it.
    if ((damaged && !replaceDurably(aside, *damaged)) || !replaceDurably(path_, text)) {
        cclogex("server: the last good copy, ", spare_, ", can't take the place of ", path_, "; is the disk full?");
        return false;
    }
    cclogex("server: ", path_, damaged ? " is damaged and kept as " + aside : " is missing",
            "; going on from the last good copy, ", spare_);
    written_ = text;
    return true;
}

bool SaveFile::keepAsSpare() const { return written_.empty() || replaceDurably(spare_, written_); }

bool SaveFile::write(Value content) {
    std::string text = toJson(content.set("version", kVersion));
    // An unchanged world costs no disk write. Otherwise the spare is replaced first, and if that
    // fails the main file stays untouched. The remembered text changes only after both succeed.
    if (text != written_ && !(keepAsSpare() && replaceDurably(path_, text))) return false;
    written_ = std::move(text);
    return true;
}

}  // namespace vuro::server
