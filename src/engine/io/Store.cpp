/*
 * Keeps one copy of the store in memory and reads the file again when its version on disk is no
 * longer the one last seen. Readers go through newest(), which does that check. Writers go through
 * write(), which takes the lock, reads the file anew, applies the change to what it found and
 * writes the whole out. Changes that could not be written stay queued and are applied again after
 * each reading.
 */
#include "engine/io/Store.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

#include "base/Json.h"
#include "base/Log.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"

namespace vuro::Store {

namespace {

// Clients that share the folder take turns.
class Turn {
public:
    // The lock is on a file of its own, since each write puts a new file in the store's place and
    // a lock on the old one would hold nobody back. O_CLOEXEC keeps a child process from
    // inheriting the descriptor and with it the lock.
    explicit Turn(const std::string& path) : lock_(open((path + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
        while (flock(lock_, LOCK_EX) == -1 && errno == EINTR) {
        }
    }
    // Closing the descriptor gives up the lock.
    ~Turn() { close(lock_); }
    Turn(const Turn&) = delete;

private:
    int lock_;
};

// Each write makes a new file.
struct Version {
    ino_t file = 0;
    int64_t seconds = 0, nanoseconds = 0;

    bool operator==(const Version&) const = default;

    static Version of(const std::string& path) {
        struct stat found {};
        // A missing file has the same version as a fresh Known, so a store that was never written
        // needs no reading.
        if (stat(path.c_str(), &found) != 0) return {};
        return {found.st_ino, found.st_mtim.tv_sec, found.st_mtim.tv_nsec};
    }
};

// Keys and texts are held percent-encoded, since JSON can only carry UTF-8.
struct Contents {
    Value texts = Value::table();
    Value numbers = Value::table();
};

using Change = std::function<void(Contents&)>;

struct Known {
    std::string path;
    Version version;
    Contents contents;
    std::vector<Change> unwritten;
};

Contents parsed(const std::string& bytes, const std::string& path) {
    const Value stored = parseJson(bytes).value_or(Value());
    if (stored["texts"].isTable() && stored["numbers"].isTable()) return {stored["texts"], stored["numbers"]};
    cclog("the store is damaged and starts empty");
    Files::move(path, path + ".damaged");
    return {};
}

void refresh(Known& known, const Turn&) {
    known.version = Version::of(known.path);
    // A file that is there but can't be read at the moment is no reason to forget it all.
    if (known.version == Version()) known.contents = {};
    if (const auto bytes = Files::read(known.path)) known.contents = parsed(*bytes, known.path);
    for (const Change& change : known.unwritten) change(known.contents);
}

Known& newest() {
    static Known* const known = new Known;
    if (const std::string path = Files::writableFolder() + "/store.json"; path != known->path) *known = {path};
    if (Version::of(known->path) != known->version) refresh(*known, Turn(known->path));
    return *known;
}

// The dot keeps a key of digits from being taken for a place in a list.
std::string fieldOf(std::string_view key) { return '.' + Digest::percentEncode(key); }

bool write(Change change) {
    Known& known = newest();
    // Only after newest(), which may take a Turn itself: a second one on the same path would wait
    // forever for the first. For the same reason a change must not write to the store.
    const Turn turn(known.path);
    known.unwritten.push_back(std::move(change));
    refresh(known, turn);
    const auto& [texts, numbers] = known.contents;
    if (!Files::write(known.path, toJson(Value::table({{"texts", texts}, {"numbers", numbers}})))) {
        cclogex("the store could not be written to ", known.path);
        return false;
    }
    known.unwritten.clear();
    // Without this the next newest() would read back our own file.
    known.version = Version::of(known.path);
    return true;
}

}  // namespace

std::string getString(std::string_view key) {
    return Digest::percentDecode(newest().contents.texts[fieldOf(key)].toText());
}

std::vector<std::string> textKeys(std::string_view beginning) {
    std::vector<std::string> keys;
    const std::string field = fieldOf(beginning);
    for (const auto& [key, text] : newest().contents.texts.fields()) {
        // Percent-encoding goes byte by byte, so a key begins with `beginning` just when their
        // fields do.
        if (const std::string name = key.toText(); name.starts_with(field))
            keys.push_back(Digest::percentDecode(name.substr(1)));
    }
    return keys;
}

int64_t getInt(std::string_view key) { return newest().contents.numbers[fieldOf(key)].toInt64(); }

bool setString(std::string_view key, std::string_view value) {
    return changeString(key, [value = std::string(value)](const std::string&) { return value; });
}

bool changeString(std::string_view key, std::function<std::string(const std::string& newest)> change) {
    return write([field = fieldOf(key), change = std::move(change)](Contents& contents) {
        const std::string text = change(Digest::percentDecode(contents.texts[field].toText()));
        // An empty text is kept as nothing, so it reads like a missing key.
        contents.texts.set(field, text.empty() ? Value() : Value(Digest::percentEncode(text)));
    });
}

bool setInt(std::string_view key, int64_t value) {
    return write([field = fieldOf(key), value](Contents& contents) { contents.numbers.set(field, value); });
}

}  // namespace vuro::Store
