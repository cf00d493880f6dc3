#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Value.h"

namespace vuro::server {

// The world on disk, with the save before it as a spare. Wherever the process or the machine stops, both are whole.
class SaveFile {
public:
    explicit SaveFile(const std::string& folder);
    SaveFile(const SaveFile&) = delete;
    SaveFile& operator=(const SaveFile&) = delete;
    ~SaveFile();

    // Keeps other servers away from the folder, until this object or its process ends. False when one is there already.
    bool lock();
    // `restore` takes the content, or refuses it as damaged and changes nothing. Without a file there is nothing to
    // restore. False, with a log line, when there is one and neither it nor the spare will do.
    bool read(const std::function<bool(const Value&)>& restore);
    // False when there is no room, or for any other reason; what was there before stays.
    bool write(Value content);

private:
    bool fallBack(const std::optional<std::string>& damaged, const std::function<bool(const Value&)>& restore);
    bool keepAsSpare() const;

    std::string path_, spare_;
    std::string written_;
    int lock_ = -1;
};

}  // namespace vuro::server
