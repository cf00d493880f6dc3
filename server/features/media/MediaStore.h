#pragma once

#include <filesystem>
#include <list>
#include <string>
#include <string_view>

namespace vuro::server {

// Uploaded files by name, within a fixed room: the oldest give way to new ones. With a data folder they outlast the
// server, in a folder of their own below it.
class MediaStore {
public:
    MediaStore(const std::string& dataFolder, std::string_view folder, size_t room);

    static bool isName(std::string_view name);  // a few letters and digits, and so no path

    const std::string* find(std::string_view name) const;
    // Replaces a file of that name. False for a bad name, for more than the room, and when it can't be written.
    bool put(const std::string& name, std::string bytes);

private:
    struct File {
        std::string name, bytes;
    };

    void load();
    void keep(File file);
    size_t usedRoom() const;

    std::filesystem::path folder_;  // empty: nothing is saved
    size_t room_;
    std::list<File> files_;  // oldest first
};

}  // namespace vuro::server
