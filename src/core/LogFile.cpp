/*
 * Names the log file of this run and turns writing to it on or off.
 */
#include "core/LogFile.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "core/Settings.h"
#include "engine/io/Files.h"
#include "engine/platform/Platform.h"

namespace vuro {

std::string logFilePath() {
    static const std::string g_fileV = Clock::formatLocalTime("%Y-%m-%d-%H", Clock::wall());
    return Files::writableFolder() + "/velko_log_" + g_fileV + ".txt";
}

void setFileLog(bool on) {
    settings().g_FileLog = on;
    const std::string path = logFilePath();
    // The setting keeps `on` even where the platform gets the empty path.
    Log::setFile(on && (Platform::isWindows() || Platform::isAndroid()) ? path : "");
}

}  // namespace vuro
