/*
 * Gives each test a random writable folder of its own and a stopped clock, and clears up
 * afterwards. pass() moves time on in small frames and calls settle() around each, so that
 * background work started in one frame has finished and run its completions before the next
 * begins.
 */
#include "support/Sandbox.h"
#include "support/Noon.h"

#include <cmath>
#include <cstdlib>
#include <filesystem>

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/Background.h"
#include "engine/Scheduler.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"

namespace vuro {

Sandbox::Sandbox() : folder(testing::TempDir() + "vuro-" + Digest::randomText(12)) {
    // The 0 leaves a driver that the environment already names in force.
    setenv("ALSOFT_DRIVERS", "null", 0);
    Files::setWritableFolder(folder);
    stopClocksAtNoon();
    Log::setConsole(false);
    Log::clearCollected();
}

Sandbox::~Sandbox() {
    // Must come before the folder is removed, or unfinished work could still write into it.
    settle();
    Log::setConsole(true);
    std::filesystem::remove_all(folder);
}

std::string Sandbox::put(std::string_view name, std::string_view bytes) const {
    const std::string path = valueToString(folder, "/", name);
    EXPECT_TRUE(Files::write(path, bytes));
    return path;
}

void Sandbox::putSound(std::string_view name, double seconds) {
    constexpr uint32_t kRate = 8000;
    const auto word = [](uint32_t number) { return std::string(reinterpret_cast<const char*>(&number), 4); };
    // Two bytes a sample: 0.5 s gives 4000 samples and 8000 bytes.
    const auto length = static_cast<uint32_t>(seconds * kRate) * 2;
    const std::string format = word(0x10001) + word(kRate) + word(kRate * 2) + word(0x100002);  // mono, 16 bits
    Files::write(valueToString(Files::createDownloadDir(), "/", name), "RIFF" + word(36 + length) + "WAVEfmt " +
                                                                           word(16) + format + "data" + word(length) +
                                                                           std::string(length, '\0'));
}

void Sandbox::settle() {
    for (int round = 0; round < 2; ++round) {  // a completion may start more work
        EXPECT_TRUE(Background::settle(60));
        Background::runCompletions();
    }
}

void Sandbox::pass(double seconds) {
    constexpr double kFrame = 0.1;
    // Rounded, because 0.3 / 0.1 falls just below 3 in a double and would be cut to 2 frames.
    for (long frames = std::lround(seconds / kFrame); frames > 0; --frames) {
        settle();
        Clock::advance(kFrame);
        Scheduler::update(kFrame);
    }
    settle();
}

}  // namespace vuro
