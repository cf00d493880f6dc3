/*
 * Plays the client from a test: the constructor prepares a data folder, the clocks and chance and
 * starts the client, and the methods then act as a user's hands and eyes. Time passes through
 * frames(), which moves the clock by hand; waitUntil() repeats it until a condition holds, and
 * taps wait for their widgets in the same way. The destructor compares the count of reported
 * errors with the expected one, prints the log's end after a failure and removes the folder.
 */
#include "support/Game.h"
#include "support/Noon.h"

#include <cstdlib>
#include <filesystem>

#include "app/StartUp.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/Random.h"
#include "engine/Background.h"
#include "engine/Tap.h"
#include "engine/io/Files.h"
#include "engine/widget/Widget.h"
#include "ui/page/BasePage.h"
#include "ui/tips/tips.h"
#include "world/Memory.h"

namespace vuro {

namespace {

namespace fs = std::filesystem;

constexpr double kPatience = 60;  // real seconds; other programs may keep the machine busy

// A person neither taps twice where he means one tap, nor answers what he can't have read.
bool isTooSoon(Vec2 point) { return isSecondOfDoubleTap(Tap::now(point)) || !tips::hearsTaps(); }

bool showsText(const Node& node, std::string_view part) {
    if (!node.isVisible()) return false;
    const auto* widget = dynamic_cast<const Widget*>(&node);
    const auto holdsIt = [part](std::string text) {
        // Searched as it stands, and then once more without its line breaks, so that a part is
        // also found where the text was wrapped in the middle of it.
        return text.find(part) != text.npos || (std::erase(text, '\n') > 0 && text.find(part) != text.npos);
    };
    if (widget && holdsIt(std::string(widget->text()))) return true;
    for (const Node* child : node.children()) {
        if (showsText(*child, part)) return true;
    }
    return false;
}

}  // namespace

Game::Game(const Options& options) : expectedErrors_(reportedErrorCount()) {
    static bool made = false;
    if (std::exchange(made, true))
        throw std::logic_error("a process plays one Game: choose one test by --gtest_filter");
    setenv("ALSOFT_DRIVERS", "null", 1);
    dataFolder_ = fs::temp_directory_path() / "vuro-test-XXXXXX";
    // mkdtemp replaces the X's in place, so dataFolder_ holds the real name only from here on.
    if (!mkdtemp(dataFolder_.data())) throw std::runtime_error("no folder for the test's data");
    Files::setWritableFolder(dataFolder_);
    Log::setConsole(std::getenv("VURO_TEST_LOG") != nullptr);
    stopClocksAtNoon();
    Random::seed(1);
    memoryState().freeMemory = [] { return 4e6; };  // as on any machine
    if (options.prepare) options.prepare();

    const Director::Options view{.frame = options.frame, .offscreen = true, .draw = options.draw};
    if (options.start == Start::Engine) {
        Director::start(view);
        Director::runScene(make<Node>(Director::windowSize()));
        return;
    }
    bool entered = false;
    // Subscribed before the client starts, so that an entry during the start itself isn't missed.
    const Subscription watching = mainEntered().subscribe([&entered] { entered = true; });
    startClient(view);
    if (options.start == Start::Splash) return;
    EXPECT_TRUE(waitUntil([&entered] { return entered; }));
    if (options.start == Start::Entered) BasePage::CloseAll();
}

Game::~Game() {
    EXPECT_EQ(reportedErrorCount(), expectedErrors_) << "errors that the client reported";
    // An exception that leaves the test unwinds through here before the framework has noted a
    // failure, hence the second check.
    if (testing::Test::HasFailure() || std::uncaught_exceptions() > 0) {
        constexpr size_t kShownBytes = 6000;
        const std::string log = Log::collected();
        std::printf("The end of the client's log:\n%s", log.c_str() + log.size() - std::min(log.size(), kShownBytes));
    }
    Background::settle();
    Director::stop();
    std::error_code ignored;
    fs::remove_all(dataFolder_, ignored);
}

void Game::frames(int count) {
    for (; count > 0; --count) {
        if (surroundings) surroundings();
        // Waits in real time while the client's clock stands, so that a slow machine doesn't
        // change which frame sees the results.
        Background::settle(kPatience);
        Clock::advance(Director::kFrameSeconds);
        Director::step(Director::kFrameSeconds, false);
    }
}

// Rounds up to whole frames: 0.5 s gives 15, and 0.51 s gives 16. The small subtraction keeps a
// quotient such as 15.0000000001 from costing one more frame.
void Game::wait(double seconds) { frames(static_cast<int>(std::ceil(seconds / Director::kFrameSeconds - 1e-6))); }

bool Game::waitUntil(const std::function<bool()>& condition, double seconds) {
    // The condition is checked before the first frame, so one that holds already costs no time,
    // and 0 seconds still means one check.
    for (; !condition(); seconds -= Director::kFrameSeconds) {
        if (seconds <= 0) return false;
        frames();
    }
    return true;
}

bool Game::waitFor(std::string_view widget, double seconds) {
    return waitUntil([&] { return sees(widget); }, seconds);
}

Node& Game::await(std::string_view widget) {
    if (!waitFor(widget)) throw std::runtime_error(valueToString("not on screen: ", widget));
    return *Hands::findOnScreen(widget);
}

std::string Game::textOf(std::string_view widget) const {
    const auto* found = dynamic_cast<Widget*>(Hands::findOnScreen(widget));
    return found ? found->text() : valueToString("(not on screen: ", widget, ")");
}

bool Game::seesText(std::string_view part) const { return showsText(scene(), part); }

bool Game::isTold(std::string_view part, double seconds) {
    return waitUntil([&] { return seesText(part); }, seconds);
}

void Game::tap(std::string_view widget) {
    // Looked up anew for each try, since the widget can move during the frames that pass.
    const auto place = [&] { return await(widget).worldBox().center(); };
    while (isTooSoon(place())) frames();
    touchAtOnce(place());
}

void Game::doubleTap(std::string_view widget) {
    tap(widget);
    // Uses the recorded point without another look-up, since the first tap may have moved or
    // closed the widget.
    touchAtOnce(lastTap.value().point);
}

void Game::type(std::string_view editBox, std::string_view text) {
    tap(editBox);
    Hands::type(text);
    frames();
}

void Game::touch(Vec2 point) {
    while (isTooSoon(point)) frames();
    touchAtOnce(point);
}

void Game::touchAtOnce(Vec2 point) {
    Hands::tap(point);
    frames();
}

void Game::drag(Vec2 from, Vec2 to, int count) {
    Hands::finger(InputEvent::Kind::TouchBegan, from);
    for (int i = 1; i <= count; ++i) {
        frames();
        // With 6 steps from x = 0 to x = 60 the finger moves to 10, 20 and so on up to 60, with a
        // frame before each move.
        Hands::finger(InputEvent::Kind::TouchMoved, from + (to - from) * (float(i) / float(count)));
    }
    Hands::finger(InputEvent::Kind::TouchEnded, to);
    frames();
}

void Game::press(Key key) {
    Hands::press(key);
    frames();
}

std::string Game::shot(std::string_view name) {
    const fs::path file = fs::path(VURO_SHOTS) / valueToString(name, ".png");
    fs::create_directories(file.parent_path());
    EXPECT_TRUE(Director::saveScreenshot(file)) << "a picture needs Game({.draw = true})";
    return file;
}

}  // namespace vuro
