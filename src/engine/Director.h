#pragma once

#include <string>

#include "base/Signal.h"
#include "engine/Input.h"
#include "engine/scene/Node.h"

namespace vuro {

class Display;

// The frame loop: input, finished background work, actions, scheduler, drawing.
namespace Director {

inline constexpr double kFrameSeconds = 1.0 / 30;

struct Options {
    std::string title;
    Size frame{1280, 720};  // pixels
    bool offscreen = false;
    bool draw = true;
};

void start(const Options& options);  // opens the window
void stop();                         // drops the scene and closes the window
Display* display();                  // null outside start and stop

Size frameSize();   // pixels, as opened
Size windowSize();  // design units: as the frame, but at most 720 high. A resize scales the picture, not the units.
Size windowSizeForFrame(Size frame);

void runScene(Ref<Node> scene);  // replaces the one that runs
Node* runningScene();

void run();   // 30 frames a second, until quit()
void quit();  // at the end of this frame
bool isQuitting();
uint64_t frameCount();

// One frame. Tests call it by hand, mostly without its drawing, which is slow and changes nothing.
void step(double delta, bool draw = true);
void drawFrame();  // of the scene as it stands, without showing it
bool saveScreenshot(const std::string& file);
void setDisplayStats(bool on);

// Taken in the next frame, like the player's own input. Points are in design units.
void inject(InputEvent event);

Vec2 lastTouch();  // where a finger last came down

// The node that is offered keys and text first; null for none.
void setFocus(Node* node);
Node* focus();

struct Events {
    Signal<Vec2> touchBegan;  // before any listener
    Signal<Key> keyReleased;  // unless the focus took it
    Signal<> active;          // a key, a text or the wheel, whoever takes it
    Signal<> paused, resumed;
    std::function<void()> onCloseButton;  // of the window; without it the button quits
};
Events& events();

}  // namespace Director

}  // namespace vuro
