#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Resources are named by paths relative to `res`; "res/x" and "x" name one file. They are looked for in the download
// folder (D/res, D/src, D), then among the packaged files (the repository's `res`, then what the art tool drew).
// Any thread may read.
namespace vuro::Files {

// Where user settings, logs and downloads go. Without a call: the platform's folder for this user.
void setWritableFolder(std::string folder);
const std::string& writableFolder();  // exists; no trailing slash
std::string createDownloadDir();      // made when needed; no trailing slash

// The file's place on disk, or nothing. An absolute path stands for itself; a relative one that would leave the
// resource folders names nothing.
std::optional<std::string> find(std::string_view path);
bool exists(std::string_view path);
std::optional<std::string> read(std::string_view path);
void forgetLookups();

// A build may ship a kind of resource with a prefix before the file name and with another extension; such a file is
// found under its usual name. Kinds: 1 PNG, 2 JPEG, 4 JSON, 5 sounds, 6 models, 9 all others. "" ends a replacement.
void setNameReplacement(int kind, std::string prefix);
void setExtensionReplacement(int kind, std::string extension);

// Relative, without "..", and harmless: the test for every path that the server or a player names.
bool isResourcePath(std::string_view path);
// The one spelling of a resource's path, for caches: without "res/".
std::string normalized(std::string_view path);

// The resources below a folder, at any depth, sorted.
std::vector<std::string> list(std::string_view folder);

// These take places on disk. `write` makes missing folders and replaces the file in one step.
bool write(const std::string& path, std::string_view bytes);
bool append(const std::string& path, std::string_view bytes);
bool move(const std::string& from, const std::string& to);
bool removeFile(const std::string& path);
bool createFolder(const std::string& path);
bool removeFolder(const std::string& path);  // only inside the writable folder

}  // namespace vuro::Files
