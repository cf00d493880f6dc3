/*
 * Pushes made-up SDL events into the queue and compares them with the InputEvents that
 * Display::pollEvents() makes of them. The displays are off screen and don't draw, but they have a
 * window whose size decides how points are converted. Points come out as shares of the picture,
 * counted from its lower left corner, while SDL counts from the upper left of the window. The
 * display remembers presses, fingers and the window's state between events, so the order of the
 * pushed events matters.
 */
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/render/Display.h"

namespace vuro {
namespace {

using Kind = InputEvent::Kind;

// SDL copies the event into its queue, so handing over the address of the parameter is enough. A
// result of 1 means that it was queued and not filtered out.
void push(SDL_Event event) { ASSERT_EQ(SDL_PushEvent(&event), 1); }

TEST(DisplayTest, GivesPointsAsSharesOfThePictureInAResizedWindow) {
    Display display({.frame = {200, 100}, .offscreen = true, .draw = false});
    SDL_Window* window = nullptr;
    // The window is looked up by its number, since the Display isn't asked for it. Numbers count
    // up over the life of the process, so windows of earlier tests may have used the first ones.
    for (Uint32 id = 1; !window && id < 1000; ++id) window = SDL_GetWindowFromID(id);
    SDL_SetWindowSize(window, 400, 400);  // bars of 100 above and below
    // Takes in the new size and empties the queue, so the events compared below are those pushed
    // from here on.
    display.pollEvents();

    const auto button = [](Uint32 type, int x, int y) {
        push({.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y}});
    };
    const auto finger = [](Uint32 type, SDL_FingerID id) {
        push({.tfinger = {.type = type, .fingerId = id, .x = 0.5, .y = 0.5}});
    };
    // A press outside the picture begins no touch, so the move and the release that follow give
    // nothing either, although they are inside the picture.
    button(SDL_MOUSEBUTTONDOWN, 100, 50);  // on a bar
    push({.motion = {.type = SDL_MOUSEMOTION, .x = 100, .y = 120}});
    button(SDL_MOUSEBUTTONUP, 100, 120);
    button(SDL_MOUSEBUTTONDOWN, 100, 150);
    push({.motion = {.type = SDL_MOUSEMOTION, .x = 400, .y = 300}});
    button(SDL_MOUSEBUTTONUP, 400, 400);
    // SDL's finger numbers are arbitrary; the display gives out the lowest free one. 70 gets 0 and
    // 90 gets 1, and once 70 is lifted, 95 gets 0 again.
    finger(SDL_FINGERDOWN, 70);
    finger(SDL_FINGERDOWN, 90);
    finger(SDL_FINGERUP, 70);
    finger(SDL_FINGERMOTION, 90);
    finger(SDL_FINGERDOWN, 95);

    // The picture covers 400 by 200 from y = 100 on. (100, 150) is 100/400 = 0.25 across and (150
    // - 100)/200 = 0.25 down, so 0.75 from below. A touch that has begun is followed beyond the
    // picture: y = 400 gives 1 - 300/200 = -0.5.
    const InputEvent expected[] = {
        {Kind::TouchBegan, {0.25, 0.75}},  {Kind::TouchMoved, {1, 0}},        {Kind::TouchEnded, {1, -0.5}},
        {Kind::TouchBegan, {0.5, 0.5}, 0}, {Kind::TouchBegan, {0.5, 0.5}, 1}, {Kind::TouchEnded, {0.5, 0.5}, 0},
        {Kind::TouchMoved, {0.5, 0.5}, 1}, {Kind::TouchBegan, {0.5, 0.5}, 0},
    };
    const auto events = display.pollEvents();
    ASSERT_EQ(events.size(), std::size(expected));
    for (size_t i = 0; i < events.size(); ++i) {
        SCOPED_TRACE(i);
        EXPECT_EQ(events[i].kind, expected[i].kind);
        EXPECT_EQ(events[i].point, expected[i].point);
        EXPECT_EQ(events[i].finger, expected[i].finger);
    }
    EXPECT_EQ(display.frameSize(), Size(200, 100));
}

TEST(DisplayTest, KnowsThatAnUncoveredOrResizedWindowMayHaveLostItsPicture) {
    Display display({.frame = {200, 100}, .offscreen = true, .draw = false});
    // Each of these changes may leave the window without its picture, so the display must stop
    // claiming that the last frame is visible. present() makes the claim true again before each
    // try.
    for (const Uint8 change : {SDL_WINDOWEVENT_EXPOSED, SDL_WINDOWEVENT_SIZE_CHANGED, SDL_WINDOWEVENT_RESTORED}) {
        display.pollEvents();
        display.present();
        EXPECT_TRUE(display.showsLastFrame());
        push({.window = {.type = SDL_WINDOWEVENT, .event = change}});
        display.pollEvents();
        EXPECT_FALSE(display.showsLastFrame()) << int(change);
    }
}

TEST(DisplayTest, TranslatesKeysTextsTheWheelAndTheWindowsState) {
    Display display({.frame = {200, 100}, .offscreen = true, .draw = false});
    display.setTextInput(true);
    // Empties the queue of what opening the window caused, as each row below expects an exact
    // number of events.
    display.pollEvents();
    const auto key = [](Uint32 type, SDL_Keycode code, Uint16 modifiers = 0) {
        return SDL_Event{.key = {.type = type, .keysym = {.sym = code, .mod = modifiers}}};
    };
    // Gives the place of the key apart from its code. A layout without Latin letters reports
    // another code for the V key, and Ctrl+V must still paste there.
    const auto letter = [](SDL_Scancode place, SDL_Keycode code) {
        return SDL_Event{.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = place, .sym = code, .mod = KMOD_LCTRL}}};
    };
    const auto window = [](Uint8 change) { return SDL_Event{.window = {.type = SDL_WINDOWEVENT, .event = change}}; };
    // With 40 characters it doesn't fit the 32 bytes of SDL's ordinary editing event, so SDL sends
    // the extended one. That one carries allocated text which the receiver has to free, hence the
    // SDL_strdup below.
    const std::string longSpelling = "zhe shi yi ju hen chang hen chang de hua";
    // The rows share one display and build on each other. The mouse move gives no event but sets
    // the place of the wheel: 50/200 = 0.25 and 1 - 25/100 = 0.75. Losing the focus cancels the
    // touch once, and the second loss finds none. Maximizing means Resumed only after the window
    // was minimized. The keypad's 4 is an arrow unless Num Lock is on.
    const std::pair<SDL_Event, std::optional<InputEvent>> cases[] = {
        {key(SDL_KEYDOWN, SDLK_v), {{.kind = Kind::KeyPressed, .key = Key::Other}}},
        {key(SDL_KEYDOWN, SDLK_v, KMOD_RCTRL), {{.kind = Kind::KeyPressed, .key = Key::Paste}}},
        {letter(SDL_SCANCODE_V, 0x43C), {{.kind = Kind::KeyPressed, .key = Key::Paste}}},
        {{.text = {.type = SDL_TEXTINPUT, .text = {'v'}}}, {}},  // of that shortcut
        {key(SDL_KEYDOWN, SDLK_KP_4, KMOD_LSHIFT), {{.kind = Kind::KeyPressed, .key = Key::Left, .text = "shift"}}},
        {key(SDL_KEYDOWN, SDLK_KP_4, KMOD_NUM), {{.kind = Kind::KeyPressed, .key = Key::Other}}},
        {key(SDL_KEYDOWN, SDLK_INSERT, KMOD_LSHIFT), {{.kind = Kind::KeyPressed, .key = Key::Paste}}},
        {key(SDL_KEYUP, SDLK_AC_BACK), {{.kind = Kind::KeyReleased, .key = Key::Escape}}},
        {{.text = {.type = SDL_TEXTINPUT, .text = {'h', 'i'}}}, {{.kind = Kind::Text, .text = "hi"}}},
        {{.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(longSpelling.c_str())}},
         {{.kind = Kind::Composition, .text = longSpelling}}},
        {{.motion = {.type = SDL_MOUSEMOTION, .x = 50, .y = 25}}, {}},
        {{.wheel = {.type = SDL_MOUSEWHEEL, .preciseY = -1.5}},
         {{.kind = Kind::Wheel, .point = {0.25, 0.75}, .wheel = -1.5}}},
        {{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT, .x = 50, .y = 25}}, {}},
        {{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 50, .y = 25}},
         {{.kind = Kind::TouchBegan, .point = {0.25, 0.75}}}},
        {window(SDL_WINDOWEVENT_FOCUS_LOST), {{.kind = Kind::TouchCancelled, .point = {0.25, 0.75}}}},
        {window(SDL_WINDOWEVENT_FOCUS_LOST), {}},
        {window(SDL_WINDOWEVENT_MAXIMIZED), {}},
        {window(SDL_WINDOWEVENT_MINIMIZED), {{Kind::Paused}}},
        {window(SDL_WINDOWEVENT_MAXIMIZED), {{Kind::Resumed}}},
        {window(SDL_WINDOWEVENT_CLOSE), {{Kind::CloseButton}}},
        {{.type = SDL_QUIT}, {{Kind::Quit}}},
    };
    // The finger is left out of the comparison. std::tie holds references, which is fine here
    // because both events outlive the line that compares them.
    const auto fields = [](const InputEvent& e) { return std::tie(e.kind, e.point, e.wheel, e.key, e.text); };
    for (int row = 0; const auto& [given, expected] : cases) {
        SCOPED_TRACE(row++);
        push(given);
        const auto events = display.pollEvents();
        ASSERT_EQ(events.size(), expected ? 1u : 0u);
        if (!expected) continue;
        EXPECT_EQ(fields(events[0]), fields(*expected));
    }
}

}  // namespace
}  // namespace vuro
