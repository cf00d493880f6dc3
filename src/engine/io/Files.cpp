/*
 * Finds resources by relative name in a row of folders, and reads, writes, moves and removes files
 * on disk. Both exists() and read() go through find(), which remembers its hits in a state that
 * all threads share under one lock. Changes that may lead a name elsewhere, such as another
 * writable folder, a replacement, a move or a removal, clear these hits. A whole file is written
 * as a draft first and then renamed to its place.
 */
#include "engine/io/Files.h"

#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <set>
#include <sstream>
#include <unordered_map>

#include "base/Text.h"

namespace vuro::Files {

namespace {

namespace fs = std::filesystem;

struct Replacement {
    std::string prefix, extension;
};

struct State {
    // Recursive, because functions that hold it call others that take it: find() reaches
    // writableFolder(), which may call setWritableFolder().
    std::recursive_mutex lock;
    std::string writable;
    std::unordered_map<std::string, std::string> found;  // misses are asked again
    std::unordered_map<int, Replacement> replacements;
};

State& state() {
    // Never deleted, so files can still be used while other static objects are destroyed at exit.
    static State* const instance = new State;
    return *instance;
}

std::string platformFolder() {
    // A variable that is set but empty counts as missing.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/vuro";
    const char* home = std::getenv("HOME");
    return std::string(home && *home ? home : ".") + "/.local/share/vuro";
}

std::string downloadFolder() { return writableFolder() + "/tmpdir"; }

std::vector<std::string> searchFolders() {
    const std::string download = downloadFolder();
    return {download + "/res", download + "/src", download, VURO_SOURCE_RES, VURO_BUILT_RES};
}

int resourceKind(std::string_view extension) {
    constexpr std::pair<std::string_view, int> kKinds[] = {{".png", 1}, {".jpg", 2}, {".jpeg", 2}, {".json", 4},
                                                           {".mp3", 5}, {".wav", 5}, {".gltf", 6}, {".glb", 6}};
    for (const auto& [ending, kind] : kKinds) {
        if (extension == ending) return kind;
    }
    // The comparison minds the case, so ".PNG" comes here too.
    return 9;
}

// The names that a resource may have on disk, the replaced one first.
std::vector<std::string> spellings(const std::string& name) {
    // The caller holds the lock, as the replacements are read here.
    if (state().replacements.empty()) return {name};
    fs::path path(name);
    const auto found = state().replacements.find(resourceKind(path.extension().string()));
    if (found == state().replacements.end()) return {name};
    // For kind 1, the prefix "hd_" and the extension ".webp" turn "ui/a.png" into "ui/hd_a.webp".
    // The kind comes from the usual extension, before it is replaced.
    path.replace_filename(found->second.prefix + path.filename().string());
    if (!found->second.extension.empty()) path.replace_extension(found->second.extension);
    // Tested again, because a prefix such as "../" could lead out of the folders; then only the
    // usual name remains.
    return isResourcePath(path.string()) ? std::vector{path.string(), name} : std::vector{name};
}

bool isFile(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

bool put(const std::string& path, std::string_view bytes, std::ios::openmode mode) {
    createFolder(fs::path(path).parent_path());
    std::ofstream file(path, mode | std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closed before the check, since buffered bytes may fail to be written only now.
    file.close();
    return file.good();
}

}  // namespace

void setWritableFolder(std::string folder) {
    const std::scoped_lock locked(state().lock);
    folder = fs::absolute(folder).lexically_normal();
    while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
    std::error_code ignored;
    // True only when a folder was made, so the rights of one that already stood are left alone.
    if (fs::create_directories(folder, ignored)) fs::permissions(folder, fs::perms::owner_all, ignored);
    state().writable = std::move(folder);
    state().found.clear();
}

const std::string& writableFolder() {
    const std::scoped_lock locked(state().lock);
    if (state().writable.empty()) setWritableFolder(platformFolder());
    return state().writable;
}

std::string createDownloadDir() {
    createFolder(downloadFolder());
    return downloadFolder();
}

std::optional<std::string> find(std::string_view path) {
    if (path.starts_with('/')) return isFile(std::string(path)) ? std::optional<std::string>(path) : std::nullopt;
    if (!isResourcePath(path)) return std::nullopt;
    // "res/x" and "x" share one entry this way.
    const std::string name = normalized(path);
    const std::scoped_lock locked(state().lock);
    if (const auto known = state().found.find(name); known != state().found.end()) return known->second;
    const auto names = spellings(name);
    // Folders count before spellings: a file with its usual name in the download folder wins over
    // a replaced one among the packaged files.
    for (const std::string& folder : searchFolders()) {
        for (const std::string& spelling : names) {
            if (std::string place = folder + '/' + spelling; isFile(place))
                return state().found[name] = std::move(place);
        }
    }
    return std::nullopt;
}

bool exists(std::string_view path) { return find(path).has_value(); }

std::optional<std::string> read(std::string_view path) {
    // When nothing is found the empty path fails to open, and the size becomes -1. Opening at the
    // end makes the position the size, so an empty file gives an empty string, not nothing.
    std::ifstream file(find(path).value_or(""), std::ios::binary | std::ios::ate);
    const std::streamoff size = file ? std::streamoff(file.tellg()) : -1;
    if (size < 0) return std::nullopt;
    std::string bytes(size_t(size), '\0');
    file.seekg(0).read(bytes.data(), size);
    // Keeps only what was read, should the file have become shorter in the meantime.
    bytes.resize(size_t(file.gcount()));
    return bytes;
}

void forgetLookups() {
    const std::scoped_lock locked(state().lock);
    state().found.clear();
}

void setNameReplacement(int kind, std::string prefix) {
    const std::scoped_lock locked(state().lock);
    // Makes the entry when the kind is new; an extension that was set before stays.
    state().replacements[kind].prefix = std::move(prefix);
    forgetLookups();
}

void setExtensionReplacement(int kind, std::string extension) {
    const std::scoped_lock locked(state().lock);
    state().replacements[kind].extension = std::move(extension);
    forgetLookups();
}

bool isResourcePath(std::string_view path) {
    // The cast keeps the bytes of UTF-8 letters from counting as negative and so as control
    // characters.
    const auto isOdd = [](char byte) { return static_cast<unsigned char>(byte) < 0x20 || byte == '\\' || byte == ':'; };
    if (path.empty() || path.starts_with('/') || std::ranges::any_of(path, isOdd)) return false;
    // Only a whole part named ".." is refused: "a..b" passes, "a/../b" doesn't.
    return path.find("..") == std::string_view::npos || std::ranges::count(split(path, "/"), "..") == 0;
}

std::string normalized(std::string_view path) { return std::string(path.substr(path.starts_with("res/") ? 4 : 0)); }

std::vector<std::string> list(std::string_view folder) {
    if (!isResourcePath(folder)) return {};
    // The set sorts the names and merges those that occur in several folders.
    std::set<std::string> names;
    for (const std::string& root : searchFolders()) {
        std::error_code missing;
        // A folder that is missing under one root gives an empty walk instead of an exception.
        for (const auto& entry : fs::recursive_directory_iterator(root + '/' + normalized(folder), missing)) {
            if (entry.is_regular_file()) names.insert(entry.path().lexically_relative(root));
        }
    }
    return {names.begin(), names.end()};
}

bool write(const std::string& path, std::string_view bytes) {
    // The draft lies beside its target, so the rename stays on one file system and readers see the
    // old file or the new one, never half of it.
    const std::string draft = path + ".new" + std::to_string(getpid());  // two clients may share a folder
    if (put(draft, bytes, std::ios::trunc) && move(draft, path)) return true;
    removeFile(draft);
    return false;
}

bool append(const std::string& path, std::string_view bytes) { return put(path, bytes, std::ios::app); }

bool move(const std::string& from, const std::string& to) {
    std::error_code failure;
    fs::rename(from, to, failure);
    forgetLookups();
    return !failure;
}

bool removeFile(const std::string& path) {
    std::error_code ignored;
    forgetLookups();
    // The test spares folders, since remove() would also delete an empty one.
    return isFile(path) && fs::remove(path, ignored);
}

bool createFolder(const std::string& path) {
    std::error_code failure;
    fs::create_directories(path, failure);
    // A folder that already exists is a success, which the return value of create_directories()
    // would not tell.
    return !failure;
}

bool removeFolder(const std::string& path) {
    std::error_code failure;
    // The slash at the end keeps a neighbour out: "/data/app2" begins with "/data/app" but not
    // with "/data/app/". Both paths are resolved first, so links and ".." are judged by where they
    // lead.
    const std::string inside = fs::weakly_canonical(writableFolder(), failure).string() + '/';
    const std::string folder = fs::weakly_canonical(path, failure);
    // The writable folder itself is refused as well.
    if (failure || !folder.starts_with(inside) || folder.size() == inside.size()) return false;
    fs::remove_all(folder, failure);
    forgetLookups();
    return !failure;
}

}  // namespace vuro::Files
