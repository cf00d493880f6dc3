#include "engine/Director.h"

#include <chrono>
#include <set>
#include <thread>
#include <utility>

#include "base/Clock.h"
#include "base/Text.h"
#include "engine/Background.h"
#include "engine/Scheduler.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"
#include "engine/scene/Backdrop.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"
#include "engine/text/TextNode.h"

namespace vuro::Director {

namespace {

constexpr float kDesignHeight = 720;

// Frames a second and draw calls, in the lower left corner.
class Statistics {
public:
    void draw(Renderer& renderer) {
        ++frames_;
        if (const double span = Clock::monotonic() - since_; span >= 0.5) {
            text_->setText(strformat("%.1f fps, %d draw calls", frames_ / span, renderer.drawCalls()));
            since_ += span;
            frames_ = 0;
        }
        renderer.fillRect(Rect({}, text_->size()), {}, kBlack.withAlpha(160));
        text_->setAnchor({});
        text_->visit(renderer, {}, kWhite);
    }

private:
    Ref<TextNode> text_ = make<TextNode>("", 18);
    double since_ = Clock::monotonic();
    int frames_ = 0;
};

struct State {
    std::unique_ptr<Display> display;
    Size frame = Options().frame;
    Ref<Node> scene;
    Weak<Node> focus;
    TouchDispatcher touches;
    Backdrop backdrop;
    std::vector<InputEvent> injected;
    Vec2 lastTouch;
    std::optional<Statistics> statistics;
    Events events;
    std::set<Key> keysTakenByFocus;  // those still held: a quick typist presses the next before releasing the last
    bool quitting = false, paused = false;
};

State& state() {
    static State* const instance = new State;
    return *instance;
}

bool offerToFocus(const InputEvent& event) { return focus() && Stage::offerInput(*focus(), event); }

void handle(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    State& director = state();
    if (event.kind >= Kind::Wheel && event.kind < Kind::Paused) director.events.active();
    switch (event.kind) {
        case Kind::TouchBegan:
            director.lastTouch = event.point;
            director.events.touchBegan(event.point);
            [[fallthrough]];
        case Kind::TouchMoved:
        case Kind::TouchEnded:
        case Kind::TouchCancelled:
        case Kind::Wheel:
            if (director.scene) director.touches.dispatch(*director.scene, event);
            break;
        case Kind::KeyPressed:
            if (offerToFocus(event)) director.keysTakenByFocus.insert(event.key);
            break;
        case Kind::KeyReleased:
            // The press may have ended the focus; its release belongs to that node all the same.
            if (director.keysTakenByFocus.erase(event.key) > 0 || offerToFocus(event)) break;
            director.events.keyReleased(event.key);
            break;
        case Kind::Text:
        case Kind::Composition: offerToFocus(event); break;
        case Kind::Paused:
            director.paused = true;
            director.touches.cancelAll();
            director.events.paused();
            break;
        case Kind::Resumed:
            director.paused = false;
            director.events.resumed();
            break;
        case Kind::CloseButton:
            setFocus(nullptr);  // the question that follows has the keyboard
            if (!director.events.onCloseButton || !guarded("the close button", director.events.onCloseButton)) quit();
            break;
        case Kind::Quit: quit(); break;
    }
}

// Then there is nothing to draw.
bool showsAllAlready() {
    Display& shown = *display();
    return state().scene && !state().statistics && shown.showsLastFrame() &&
           state().backdrop.isStill(shown.renderer(), *state().scene);
}

void takeInput() {
    for (const InputEvent& event : std::exchange(state().injected, {})) handle(event);
    if (!display()) return;
    for (InputEvent& event : display()->pollEvents()) {
        event.point = {event.point.x * windowSize().width, event.point.y * windowSize().height};
        handle(event);
    }
}

}  // namespace

void start(const Options& options) {
    state().display =
        std::make_unique<Display>(Display::Options{options.title, options.frame, options.offscreen, options.draw});
    TextureCache::setDrawn(options.draw);
    state().frame = display()->frameSize();
    state().quitting = state().paused = false;
}

void stop() {
    state().touches.cancelAll();
    state().injected.clear();
    state().statistics.reset();
    runScene(nullptr);
    Stage::freeRetiredNodes();
    state().display.reset();
    Background::waitForWorkers();
}

Display* display() { return state().display.get(); }

Size frameSize() { return state().frame; }

Size windowSize() { return windowSizeForFrame(frameSize()); }

Size windowSizeForFrame(Size frame) {
    return frame.height > kDesignHeight ? Size(frame.width * kDesignHeight / frame.height, kDesignHeight) : frame;
}

void runScene(Ref<Node> scene) {
    if (scene == state().scene) return;
    if (const Ref<Node> old = std::exchange(state().scene, std::move(scene))) Stage::setInScene(*old, false);
    if (state().scene) Stage::setInScene(*state().scene, true);
}

Node* runningScene() { return state().scene.get(); }

void run() {
    double last = Clock::monotonic(), due = last;
    while (!isQuitting()) {
        const double now = Clock::monotonic();
        step(now - std::exchange(last, now));
        due = std::max(due + kFrameSeconds, Clock::monotonic());
        if (!isQuitting()) std::this_thread::sleep_for(std::chrono::duration<double>(due - Clock::monotonic()));
    }
}

void quit() { state().quitting = true; }

bool isQuitting() { return state().quitting; }

Vec2 lastTouch() { return state().lastTouch; }

uint64_t frameCount() { return Stage::frame(); }

void step(double delta, bool draw) {
    Stage::beginFrame();
    takeInput();
    Background::runCompletions();
    Stage::advanceNodes(delta);
    Scheduler::update(delta);
    if (draw && !state().paused && display() && display()->renderer().draws()) {
        Stage::drawsExactly = false;
        if (!showsAllAlready()) {
            drawFrame();
            display()->present();
        }
        Stage::drawsExactly = true;
    }
    Stage::freeRetiredNodes();
}

void drawFrame() {
    if (!display()) return;
    Renderer& renderer = display()->renderer();
    renderer.beginFrame(windowSize());
    if (Node* const scene = state().scene.get())
        Stage::drawsExactly ? scene->visit(renderer, {}, kWhite) : state().backdrop.draw(renderer, *scene);
    if (state().statistics) state().statistics->draw(renderer);
    renderer.endFrame();
}

bool saveScreenshot(const std::string& file) {
    if (!display() || !display()->renderer().draws()) return false;
    drawFrame();
    return display()->renderer().readPixels().savePng(file);
}

void setDisplayStats(bool on) {
    state().statistics.reset();
    if (on) state().statistics.emplace();
}

void inject(InputEvent event) { state().injected.push_back(std::move(event)); }

void setFocus(Node* node) { state().focus = node; }

Node* focus() { return state().focus; }

Events& events() { return state().events; }

}  // namespace vuro::Director
