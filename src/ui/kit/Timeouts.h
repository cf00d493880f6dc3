#pragma once

#include <string>

#include "engine/scene/Node.h"

namespace vuro::Func {

// Once, after at least 0.01 s. The call is lost with its node; a tag other than 0 and -1 replaces an older call.
Node::ActionId setNodeTimeOut(Node& node, double delay, std::function<void()> call, Node::Tag tag = Node::kNoTag);
// Without a node: a named timer in the group "Func_setNodeTimeOut".
void setNodeTimeOut(double delay, std::function<void()> call, std::string_view id = {});

struct TimerSpec {
    std::string name;
    double interval = 1000;  // milliseconds
    int total = 0;           // 0: endless
};
struct TimerState {
    int cnt = 1;
    int total = 0;
    std::string name;
};
void AddTimer(const TimerSpec& spec, std::function<void(const TimerState&)> call);
void DelTimer(std::string_view name);

// The one idle count-down, which the end of any touch starts over, also after it has run out. While there is one, a
// second call changes nothing.
void setGlobalTimeout(int seconds, std::function<void()> onExpire, std::function<void(int remaining)> onTick = nullptr);
void setGlobalTimeout();  // cancels it

// False when the last accepted click, anywhere, is less than that long ago (100 ms at least).
bool checkClickTime(int minimumMs, bool showTip = false, std::string_view tip = "点击得太快了");

}  // namespace vuro::Func
