#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/widget/Widget.h"

namespace vuro {

class TextNode;

// Counts seconds down on the named timer `name`, which a later label of that name takes over. It never shows 0, and it
// stops when it is removed.
class TimeLabel : public Widget {
public:
    using Callback = std::function<void()>;

    TimeLabel();

    static Ref<TimeLabel> create(int seconds, std::string name, Callback everyFn = {}, Callback endFn = {},
                                 bool autoStart = false);

    void start();
    void updateLeftTime();
    void stop();

    std::string text() const override;

    TextNode* const label;
    int lefttime = 0;
    Callback everyFunc, endFunc;

protected:
    void onRemoved() override;

private:
    void tick();

    std::weak_ptr<std::string> timer_;  // its id, held by its callback: expired once the timer is another label's
};

}  // namespace vuro
