#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Registry.h"
#include "ui/tips/BaseTip.h"
#include "ui/tips/Confirm.h"

// The tips host: one pop-up at a time, above all pages. A point is where the unit's layout stands beside; without one
// it stands in the middle. Showing answers null when the unit can't be set up.
//
//     tips::show<TaskTip>(touchPoint, TaskTip::Data{.itemid = 101});
namespace vuro::tips {

BaseTip* showUnit(const Ref<BaseTip>& unit, std::optional<Vec2> point);

template <std::derived_from<BaseTip> Unit, class... Data>
Unit* show(std::optional<Vec2> point, Data&&... data) {
    return static_cast<Unit*>(showUnit(make<Unit>(std::forward<Data>(data)...), point));
}

// By name. An unknown one is logged, and the current tip stays.
void define(std::string name, std::function<Ref<BaseTip>(const Arguments&)> makeUnit);
BaseTip* show(std::string_view name, std::optional<Vec2> point = {}, const Arguments& arguments = {});
std::vector<std::string> unitNames();

// For the server and other players, who may ask at any time: runs at once or, while a tip is shown, when that has
// closed. The last to come is the first to go on. `urgent`: it waits for nothing else, as a question that counts down.
void whenFree(std::function<void()> showTip, bool urgent = false, std::string about = {});
void ask(Confirm confirm);
void withdraw(std::string_view about);  // a question that can't be answered any more
void holdUnbidden(bool held);  // the others of these, shown ones too, also wait while the player reads his gains
void showCache(std::string name, std::optional<Vec2> point, Value argument);

BaseTip* getCurShowTips();
void keepTapsFrom(Node& shown);  // that has come unbidden: a tap on its way wasn't meant for it
bool hearsTaps();                // not yet, when such a one has just come
Node& layer();

// Empties the layer, but for the tutorial's mark. A waiting tip follows, unless `then` has shown another.
void close(const std::function<void()>& then = {});
void closeOwn();  // the tip that a tap of the player has opened
void reset();     // forgets the waiting tips as well

inline bool g_GuideTask = false;  // the tutorial's task guide is to come back when the tip closes

}  // namespace vuro::tips
