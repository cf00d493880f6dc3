#include "engine/render/Display.h"

#include <SDL.h>

#include <cstdio>
#include <optional>
#include <stdexcept>

#include "engine/KeyChords.h"
#include "engine/platform/PhotoPicker.h"
#include "engine/render/Renderer.h"

namespace vuro {
namespace {

using Kind = InputEvent::Kind;

[[noreturn]] void fail(const std::string& what) { throw std::runtime_error(what + ": " + SDL_GetError()); }

void startVideo(bool offscreen) {
    if (SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // the close button is only a wish
    if (SDL_Init(SDL_INIT_VIDEO) != 0) fail("No window can be opened");
    // Without a desktop the library quietly falls back on this driver.
    if (!offscreen && SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
        std::fputs("There is no desktop to open a window on (is DISPLAY set?): running off screen.\n", stderr);
    }
}

// The context outlives the window, since cached textures do.
SDL_GLContext context = nullptr;

void loadOpenGl() {
    if (context) return;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const auto channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE}) SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    if (SDL_GL_LoadLibrary(nullptr) != 0) fail("OpenGL ES 3 is not available");
}

void attachContext(SDL_Window* window) {
    if (!context) context = SDL_GL_CreateContext(window);
    if (!context || SDL_GL_MakeCurrent(window, context) != 0) fail("OpenGL ES 3 is not available");
    SDL_GL_SetSwapInterval(0);  // the frame loop keeps the pace
}

constexpr std::pair<SDL_Keycode, SDL_Keycode> kKeypad[] = {
    {SDLK_KP_4, SDLK_LEFT}, {SDLK_KP_6, SDLK_RIGHT}, {SDLK_KP_8, SDLK_UP},     {SDLK_KP_2, SDLK_DOWN},
    {SDLK_KP_7, SDLK_HOME}, {SDLK_KP_1, SDLK_END},   {SDLK_KP_0, SDLK_INSERT}, {SDLK_KP_PERIOD, SDLK_DELETE}};

bool isShortcut(const SDL_Keysym& key) {
    return (key.mod & KMOD_CTRL) && !(key.mod & KMOD_ALT) && !(key.sym & SDLK_SCANCODE_MASK);
}

// The keypad's arrows without Num Lock, and the Latin letter of a shortcut where the layout has others.
SDL_Keycode meaningOf(const SDL_Keysym& key) {
    const auto* pad = std::ranges::find(kKeypad, key.sym, &std::pair<SDL_Keycode, SDL_Keycode>::first);
    if (pad != std::end(kKeypad) && !(key.mod & KMOD_NUM)) return pad->second;
    const bool isLetterKey = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return isShortcut(key) && isLetterKey && key.sym > 0x7F ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

Key keyOf(const SDL_Keysym& key) {
    switch (meaningOf(key)) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_TAB: return Key::Tab;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_v: return key.mod & KMOD_CTRL ? Key::Paste : Key::Other;
        case SDLK_INSERT: return key.mod & KMOD_SHIFT ? Key::Paste : Key::Other;
        default: return Key::Other;
    }
}

std::string chordOf(const SDL_Keysym& key) {
    const bool control = key.mod & KMOD_CTRL, shift = key.mod & KMOD_SHIFT;
    switch (meaningOf(key)) {
        case SDLK_a: return std::string(control ? chord::kSelectAll : "");
        case SDLK_c:
        case SDLK_INSERT: return std::string(control ? chord::kCopy : "");
        case SDLK_x: return std::string(control ? chord::kCut : "");
        case SDLK_LEFT:
        case SDLK_RIGHT:
        case SDLK_HOME:
        case SDLK_END: return std::string(shift ? chord::kSelecting : "");
        default: return {};
    }
}

std::string takeText(char* owned) {
    const std::unique_ptr<char, decltype(&SDL_free)> text(owned, SDL_free);
    return text ? text.get() : "";
}

}  // namespace

struct Display::State {
    Options options;
    std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window{nullptr, SDL_DestroyWindow};
    std::optional<Renderer> renderer;
    std::vector<std::optional<SDL_FingerID>> fingers;  // by our own small numbers
    Vec2 mouse;
    bool mouseDown = false, paused = false, showsLastFrame = false;
    bool heldAway = false, pressIsLost = false;  // the mouse button, when it was held as the window lost it
    bool afterShortcut = false;                  // the last event was one
    std::optional<Rect> typedInto;

    Size windowSize() const {
        int width = 1, height = 1;
        SDL_GetWindowSize(window.get(), &width, &height);
        return {width, height};
    }

    void measureSurface() {
        int width = int(options.frame.width), height = int(options.frame.height);
        if (options.draw) SDL_GL_GetDrawableSize(window.get(), &width, &height);
        renderer->setSurfaceSize({width, height});
    }

    // Shows the input method where its candidates belong.
    void placeCandidates() {
        if (!typedInto) return;
        const Size whole = windowSize();
        const Rect picture = letterbox(options.frame, whole), field = *typedInto;
        const float scale = picture.height / renderer->windowUnits().height;
        const SDL_Rect place{int(picture.x + field.x * scale), int(whole.height - picture.y - field.top() * scale),
                             int(field.width * scale), int(field.height * scale)};
        SDL_SetTextInputRect(&place);
    }

    // The window counts from its upper left.
    Vec2 inPicture(Vec2 inWindow) const {
        const Size whole = windowSize();
        const Rect picture = letterbox(options.frame, whole);
        return {(inWindow.x - picture.x) / picture.width, (whole.height - inWindow.y - picture.y) / picture.height};
    }

    InputEvent touch(Kind kind, const SDL_TouchFingerEvent& event) {
        auto place = std::ranges::find(fingers, std::optional(event.fingerId));
        if (place == fingers.end()) place = std::ranges::find(fingers, std::optional<SDL_FingerID>());
        if (place == fingers.end()) place = fingers.emplace(place);
        *place = kind == Kind::TouchEnded ? std::nullopt : std::optional(event.fingerId);
        const Size whole = windowSize();
        return {kind, inPicture({event.x * whole.width, event.y * whole.height}), int(place - fingers.begin())};
    }

    std::optional<InputEvent> button(const SDL_MouseButtonEvent& event) {
        const bool down = event.type == SDL_MOUSEBUTTONDOWN;
        mouse = inPicture({event.x, event.y});
        if (event.button != SDL_BUTTON_LEFT) return {};
        heldAway = false;
        if (std::exchange(pressIsLost, false) && !down) return repeatClick(event);
        if (down == mouseDown) return {};
        if (down && !Rect(0, 0, 1, 1).contains(mouse)) return {};
        mouseDown = down;
        return InputEvent{down ? Kind::TouchBegan : Kind::TouchEnded, mouse};
    }

    // The button may be let go beyond the window. The library doesn't hear of it, and swallows the next press.
    void loseButton() { heldAway |= std::exchange(mouseDown, false); }

    void findLostRelease() {
        if (!heldAway || (SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK)) return;
        SDL_PumpEvents();
        heldAway = false;
        pressIsLost = SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
    }

    std::optional<InputEvent> repeatClick(const SDL_MouseButtonEvent& release) {
        SDL_Event event{.button = release};
        event.type = SDL_MOUSEBUTTONDOWN;
        SDL_PushEvent(&event);
        event.type = SDL_MOUSEBUTTONUP;
        SDL_PushEvent(&event);
        return {};
    }

    std::optional<InputEvent> pause(bool on) {
        if (paused == on) return {};
        paused = on;
        showsLastFrame = false;
        loseButton();
        return InputEvent{on ? Kind::Paused : Kind::Resumed};
    }

    std::optional<InputEvent> windowChanged(const SDL_WindowEvent& event) {
        showsLastFrame = false;
        switch (event.event) {
            case SDL_WINDOWEVENT_SIZE_CHANGED:
                measureSurface();
                placeCandidates();
                return {};
            case SDL_WINDOWEVENT_MINIMIZED: return pause(true);
            case SDL_WINDOWEVENT_MAXIMIZED:
            case SDL_WINDOWEVENT_RESTORED: return pause(false);
            case SDL_WINDOWEVENT_FOCUS_LOST:
                if (!mouseDown) return {};
                loseButton();
                return InputEvent{Kind::TouchCancelled, mouse};
            case SDL_WINDOWEVENT_CLOSE: return InputEvent{Kind::CloseButton};
            default: return {};
        }
    }

    std::optional<InputEvent> translate(const SDL_Event& event) {
        const bool isOfShortcut =
            std::exchange(afterShortcut, event.type == SDL_KEYDOWN && isShortcut(event.key.keysym));
        switch (event.type) {
            case SDL_QUIT: return InputEvent{Kind::Quit};
            case SDL_WINDOWEVENT: return windowChanged(event.window);
            case SDL_APP_WILLENTERBACKGROUND: return pause(true);
            case SDL_APP_DIDENTERFOREGROUND: return pause(false);
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: return button(event.button);
            case SDL_MOUSEMOTION:
                mouse = inPicture({event.motion.x, event.motion.y});
                return mouseDown ? std::optional(InputEvent{Kind::TouchMoved, mouse}) : std::nullopt;
            case SDL_MOUSEWHEEL: return InputEvent{.kind = Kind::Wheel, .point = mouse, .wheel = event.wheel.preciseY};
            case SDL_FINGERDOWN: return touch(Kind::TouchBegan, event.tfinger);
            case SDL_FINGERMOTION: return touch(Kind::TouchMoved, event.tfinger);
            case SDL_FINGERUP: return touch(Kind::TouchEnded, event.tfinger);
            case SDL_KEYDOWN:
                return InputEvent{
                    .kind = Kind::KeyPressed, .key = keyOf(event.key.keysym), .text = chordOf(event.key.keysym)};
            case SDL_KEYUP: return InputEvent{.kind = Kind::KeyReleased, .key = keyOf(event.key.keysym)};
            case SDL_TEXTINPUT:  // other layouts give the letter of a shortcut as well
                if (isOfShortcut) return {};
                return InputEvent{.kind = Kind::Text, .text = event.text.text};
            case SDL_TEXTEDITING: return InputEvent{.kind = Kind::Composition, .text = event.edit.text};
            case SDL_TEXTEDITING_EXT:
                return InputEvent{.kind = Kind::Composition, .text = takeText(event.editExt.text)};
            case SDL_DROPFILE: PhotoPicker::fileDropped(takeText(event.drop.file)); return {};
            default: return {};
        }
    }
};

Display::Display(const Options& options) : state_(std::make_unique<State>()) {
    state_->options = options;
    startVideo(options.offscreen);
    if (options.draw) loadOpenGl();
    const Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (options.draw ? SDL_WINDOW_OPENGL : 0);
    state_->window.reset(SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          int(options.frame.width), int(options.frame.height), flags));
    if (!state_->window) fail("No window can be opened");
    if (options.draw) attachContext(state_->window.get());
    state_->renderer.emplace(options.draw);
    state_->measureSurface();
    SDL_StopTextInput();
}

Display::~Display() = default;

Size Display::frameSize() const { return state_->options.frame; }
Renderer& Display::renderer() { return *state_->renderer; }

void Display::present() {
    if (state_->options.draw) SDL_GL_SwapWindow(state_->window.get());
    state_->showsLastFrame = true;
}

bool Display::showsLastFrame() const { return state_->showsLastFrame; }

std::vector<InputEvent> Display::pollEvents() {
    std::vector<InputEvent> events;
    state_->findLostRelease();
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (auto translated = state_->translate(event)) events.push_back(std::move(*translated));
    }
    return events;
}

void Display::setTextInput(bool on, const Rect& field) {
    const auto place = on ? std::optional(field) : std::nullopt;
    if (place == std::exchange(state_->typedInto, place)) return;
    if (!on) return SDL_StopTextInput();
    if (!SDL_IsTextInputActive()) SDL_StartTextInput();
    state_->placeCandidates();
}

std::string Display::clipboardText() const { return takeText(SDL_GetClipboardText()); }
void Display::setClipboardText(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

}  // namespace vuro
