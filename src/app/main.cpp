/*
 * Runs the client from the command line and turns the outcome into an exit code. play applies
 * folder, settings and script before the window opens, ties the wanted window and function to
 * mainEntered, and then leaves control to Director::run. Failures of the window, the call, the
 * script and the screenshot all meet in `fail`, which keeps the first reason and asks the director
 * to quit. The code is 0 for success, 2 for bad arguments and 1 for any other failure.
 */
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "app/Options.h"
#include "app/SampleRole.h"
#include "app/ScriptPlayer.h"
#include "app/StartUp.h"
#include "base/Json.h"
#include "core/Settings.h"
#include "core/state/Session.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/io/Files.h"
#include "features/login/LoginFlow.h"
#include "features/offline/localtest.h"
#include "ui/page/BasePage.h"

namespace vuro {

namespace {

// Files named on the command line are no resources: they are found from the working folder.
std::string readNamedFile(const std::string& path) {
    // realpath gives an absolute path, or null when the file does not exist. It allocates the text
    // with malloc, hence free as the deleter.
    const std::unique_ptr<char, decltype(&std::free)> place(realpath(path.c_str(), nullptr), &std::free);
    const auto text = place ? Files::read(place.get()) : std::nullopt;
    if (!text) throw std::invalid_argument("cannot read " + path);
    return *text;
}

void applySettingsFile(const std::string& path) {
    // Stays the message when the text is valid JSON but no table, such as a bare 5; parseJson
    // overwrites it only when parsing fails.
    std::string error = "it must hold an object";
    const auto json = parseJson(readNamedFile(path), &error);
    if (!json || !json->isTable()) throw std::invalid_argument(path + ": " + error);
    // Complaints about single settings are printed and the start goes on; only an unreadable or
    // malformed file stops it.
    for (const std::string& complaint : applySettings(*json)) {
        std::fprintf(stderr, "client: %s: %s\n", path.c_str(), complaint.c_str());
    }
}

void useDataFolder(const std::string& path) {
    Files::setWritableFolder(path);
    const std::string& folder = Files::writableFolder();
    // Tested up front, so that an unusable folder ends the program with code 2 before a window
    // opens.
    if (!std::filesystem::is_directory(folder) || access(folder.c_str(), W_OK) != 0)
        throw std::invalid_argument("cannot write to " + path);
}

int play(const Options& options) {
    if (!options.dataFolder.empty()) useDataFolder(options.dataFolder);
    if (!options.settingsFile.empty()) applySettingsFile(options.settingsFile);
    // Set after the settings file is applied, so that the option wins over the file.
    if (options.localMap) settings().g_tester_local_run = true;
    localtest::crowdSize = options.figures;
    // Read before the window opens, so a missing script counts as a bad argument. An empty text
    // gives a script that is finished from the start.
    ScriptPlayer script(options.scriptFile.empty() ? "" : readNamedFile(options.scriptFile));
    std::optional<std::string> failure;
    const auto fail = [&failure](const std::string& reason) {
        // The first reason is kept, as later ones may only follow from it. The frame callback
        // below can also report the same failure several times before the loop ends.
        if (!failure) failure = reason;
        Director::quit();
    };

    // The terminal was closed. SDL makes a farewell of the other two. `nohup` has it ignored.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    std::signal(SIGPIPE, SIG_IGN);  // a server may close a link while it is written to
    std::signal(SIGXFSZ, SIG_IGN);  // a file that may not grow is a full disk
    startClient({.frame = options.frame, .offscreen = options.offscreen, .draw = !options.noDraw});
    // startClient has returned, but the main entry comes only with later frames, so subscribing
    // here is in time.
    const Subscription opener = mainEntered().subscribe([&] {
        if (options.window.empty()) return;
        // The role comes before the page, so that the page finds its data when it is made and
        // shown.
        dressSampleRole();
        BasePage* page = GetPageInst(options.window);
        page ? page->showSample() : fail("there is no window " + options.window);
    });
    const Subscription caller = mainEntered().subscribe([&] {
        if (options.call.empty()) return;
        Registry& registry = Registry::instance();
        registry.has("", options.call) ? void(registry.callFunction(options.call))
                                       : fail("there is no function " + options.call);
    });
    if (options.seconds) Scheduler::every(*options.seconds, Director::quit);
    Scheduler::everyFrame([&](double delta) {
        script.update(delta);
        if (script.failure()) fail("script failed at " + *script.failure());
    });
    Director::run();
    // Taken after the loop, so it shows the last state, and before Director::stop, while there is
    // still a director to take it from.
    if (!options.screenshot.empty() && !Director::saveScreenshot(options.screenshot))
        fail("cannot write " + options.screenshot);
    if (!session().g_QuitGame) sayFarewell();  // the window was closed

    // Counts only with a time limit: a user who closes the window in the middle of a script causes
    // no failure. A script that played its quit step is finished and passes too.
    if (!script.isFinished() && options.seconds)
        fail("the client ended before the script, at " + script.describeStep());
    Director::stop();
    if (failure) std::fprintf(stderr, "client: %s\n", failure->c_str());
    return failure ? 1 : 0;
}

}  // namespace

}  // namespace vuro

int main(int count, char** arguments) {
    try {
        const auto options = vuro::Options::parse(std::vector<std::string>(arguments + 1, arguments + count));
        if (!options.help) return vuro::play(options);
        std::fputs(vuro::Options::usage().c_str(), stdout);
        return 0;
    } catch (const std::invalid_argument& error) {
        // Also reached for files and folders that the options name but that cannot be used. This
        // handler must stand before the next, whose type is the base class of this one.
        std::fprintf(stderr, "client: %s (see --help)\n", error.what());
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "client: %s\n", error.what());
        return 1;
    }
}
