#include "engine/io/Store.h"

#include "base/Json.h"
#include "base/Log.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"

namespace vuro::Store {

namespace {

// Keys and texts are held percent-encoded, since JSON can only carry UTF-8.
struct Contents {
    std::string path;
    Value texts = Value::table();
    Value numbers = Value::table();
};

Contents load(const std::string& path) {
    const auto bytes = Files::read(path);
    if (!bytes) return {path};
    const Value stored = parseJson(*bytes).value_or(Value());
    if (stored["texts"].isTable() && stored["numbers"].isTable()) return {path, stored["texts"], stored["numbers"]};
    cclog("the store is damaged and starts empty");
    Files::move(path, path + ".damaged");
    return {path};
}

Contents& contents() {
    static Contents* const current = new Contents;
    if (const std::string path = Files::writableFolder() + "/store.json"; path != current->path) *current = load(path);
    return *current;
}

// The dot keeps a key of digits from being taken for a place in a list.
std::string fieldOf(std::string_view key) { return '.' + Digest::percentEncode(key); }

bool flush(const Contents& store) {
    if (Files::write(store.path, toJson(Value::table({{"texts", store.texts}, {"numbers", store.numbers}}))))
        return true;
    cclogex("the store could not be written to ", store.path);
    return false;
}

}  // namespace

std::string getString(std::string_view key) { return Digest::percentDecode(contents().texts[fieldOf(key)].toText()); }

int64_t getInt(std::string_view key) { return contents().numbers[fieldOf(key)].toInt64(); }

bool setString(std::string_view key, std::string_view value) {
    Contents& store = contents();
    store.texts.set(fieldOf(key), value.empty() ? Value() : Value(Digest::percentEncode(value)));
    return flush(store);
}

bool setInt(std::string_view key, int64_t value) {
    Contents& store = contents();
    store.numbers.set(fieldOf(key), value);
    return flush(store);
}

}  // namespace vuro::Store
