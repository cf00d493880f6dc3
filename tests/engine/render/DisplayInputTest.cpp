#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/render/Display.h"

namespace vuro {
namespace {

using Kind = InputEvent::Kind;

void push(SDL_Event event) { ASSERT_EQ(SDL_PushEvent(&event), 1); }

TEST(DisplayTest, GivesPointsAsSharesOfThePictureInAResizedWindow) {
    Display display({.frame = {200, 100}, .offscreen = true, .draw = false});
    SDL_Window* window = nullptr;
    for (Uint32 id = 1; !window && id < 1000; ++id) window = SDL_GetWindowFromID(id);
    SDL_SetWindowSize(window, 400, 400);  // bars of 100 above and below
    display.pollEvents();

    const auto button = [](Uint32 type, int x, int y) {
        push({.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y}});
    };
    const auto finger = [](Uint32 type, SDL_FingerID id) {
        push({.tfinger = {.type = type, .fingerId = id, .x = 0.5, .y = 0.5}});
    };
    button(SDL_MOUSEBUTTONDOWN, 100, 50);  // on a bar
    push({.motion = {.type = SDL_MOUSEMOTION, .x = 100, .y = 120}});
    button(SDL_MOUSEBUTTONUP, 100, 120);
    button(SDL_MOUSEBUTTONDOWN, 100, 150);
    push({.motion = {.type = SDL_MOUSEMOTION, .x = 400, .y = 300}});
    button(SDL_MOUSEBUTTONUP, 400, 400);
    finger(SDL_FINGERDOWN, 70);
    finger(SDL_FINGERDOWN, 90);
    finger(SDL_FINGERUP, 70);
    finger(SDL_FINGERMOTION, 90);
    finger(SDL_FINGERDOWN, 95);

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

}  // namespace
}  // namespace vuro
