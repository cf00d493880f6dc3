#include "server/SaveFile.h"

#include <fcntl.h>
#include <unistd.h>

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

bool replaceDurably(const std::string& path, std::string_view text) {
    const std::string draft = path + ".draft";
    Files::removeFile(draft);
    return Files::append(draft, text) && flushToDisk(draft) && Files::move(draft, path) &&
           flushToDisk(fs::path(path).parent_path());
}

bool isMissing(const std::string& path) {
    std::error_code failure;
    return !fs::exists(path, failure) && !failure;
}

}  // namespace

SaveFile::SaveFile(const std::string& folder)
    : path_(fs::absolute(folder) / "accounts.json"), spare_(path_ + ".last") {}

bool SaveFile::read(const std::function<bool(const Value&)>& restore) {
    if (isMissing(path_)) return true;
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
    if (text && fallBack(*text, restore)) return true;
    cclogex("server: ", path_, " can't be read and has no good copy; mend or remove it");
    return false;
}

bool SaveFile::fallBack(const std::string& damaged, const std::function<bool(const Value&)>& restore) {
    const std::string text = Files::read(spare_).value_or(""), aside = path_ + ".damaged";
    if (!restore(parseJson(text).value_or(Value()))) return false;
    if (!replaceDurably(aside, damaged) || !replaceDurably(path_, text)) return false;
    cclogex("server: ", path_, " is damaged and kept as ", aside, "; going on from the last good copy, ", spare_);
    written_ = text;
    return true;
}

bool SaveFile::keepAsSpare() const { return written_.empty() || replaceDurably(spare_, written_); }

bool SaveFile::write(Value content) {
    std::string text = toJson(content.set("version", kVersion));
    if (text != written_ && !(keepAsSpare() && replaceDurably(path_, text))) {
        cclogex("server: ", path_, " can't be written");
        return false;
    }
    written_ = std::move(text);
    return true;
}

}  // namespace vuro::server
