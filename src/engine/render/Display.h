#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Geometry.h"
#include "engine/Input.h"

namespace vuro {

class Renderer;

// The window and its input. One at a time.
class Display {
public:
    struct Options {
        std::string title;
        Size frame{1280, 720};
        bool offscreen = false;  // no window, real drawing all the same
        bool draw = true;        // false: no OpenGL; textures still know their sizes and text is still measured
    };

    explicit Display(const Options& options);  // throws when there is no window or no OpenGL ES 3
    ~Display();

    // As it was opened: resizing the window only scales the picture.
    Size frameSize() const;
    Renderer& renderer();
    void present();
    // False when the window may have lost the last frame, as one that was resized or uncovered has.
    bool showsLastFrame() const;

    std::vector<InputEvent> pollEvents();

    // `field`, in window units, tells the input method where to show its candidates.
    void setTextInput(bool on, const Rect& field = {});
    std::string clipboardText() const;
    void setClipboardText(const std::string& text);

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace vuro
