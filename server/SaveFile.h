#pragma once

#include <functional>
#include <string>

#include "base/Value.h"

namespace vuro::server {

// The world on disk, with the save before it as a spare. Wherever the process or the machine stops, both are whole.
class SaveFile {
public:
    explicit SaveFile(const std::string& folder);

    // `restore` takes the content, or refuses it as damaged and changes nothing. Without a file there is nothing to
    // restore. False, with a log line, when there is one and neither it nor the spare will do.
    bool read(const std::function<bool(const Value&)>& restore);
    bool write(Value content);

private:
    bool fallBack(const std::string& damaged, const std::function<bool(const Value&)>& restore);
    bool keepAsSpare() const;

    std::string path_, spare_;
    std::string written_;
};

}  // namespace vuro::server
