#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Guard.h"

namespace vuro {

// The handlers of one event, in the order of their first registration. They may be changed while the event is raised.
template <class... Arguments>
class NamedHandlers {
public:
    using Handler = std::function<void(Arguments...)>;

    // Replaces the handler of that name; an empty function removes it.
    void set(std::string name, Handler handler) {
        auto changed = std::make_shared<List>(*list_);
        const auto old = std::ranges::find(*changed, name, &Entry::name);
        if (old != changed->end()) {
            old->handler = std::move(handler);
        } else {
            changed->push_back({std::move(name), std::move(handler)});
        }
        std::erase_if(*changed, [](const Entry& entry) { return !entry.handler; });
        list_ = std::move(changed);
    }

    bool empty() const { return list_->empty(); }

    template <class Condition>
    void raiseWhile(Condition&& goesOn, Arguments... arguments) const {
        for (const auto snapshot = list_; const Entry& entry : *snapshot) {
            if (goesOn()) guarded(entry.name, [&] { entry.handler(arguments...); });
        }
    }
    void raise(Arguments... arguments) const {
        raiseWhile([] { return true; }, arguments...);
    }

private:
    struct Entry {
        std::string name;
        Handler handler;
    };
    using List = std::vector<Entry>;

    std::shared_ptr<const List> list_ = std::make_shared<List>();
};

}  // namespace vuro
