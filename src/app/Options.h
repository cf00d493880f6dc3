#pragma once

#include <optional>
#include <span>
#include <string>

#include "base/Geometry.h"

namespace vuro {

struct Options {
    bool help = false, offscreen = false, noDraw = false, localMap = false;
    std::optional<double> seconds;
    int figures = 0;
    Size frame{1280, 720};
    std::string screenshot, window, call, settingsFile, dataFolder, scriptFile;

    // Throws std::invalid_argument, with a text for the user.
    static Options parse(std::span<const std::string> arguments);
    static std::string usage();
};

}  // namespace vuro
