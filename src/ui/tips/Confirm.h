#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

// What a dialog shows and does. It has closed when a callback runs; one that another tip replaces calls none.
namespace vuro {

inline constexpr char kHideButton[] = "{hide}";  // as a button's text; an empty one keeps "确定" or "取消"

struct Confirm {
    std::string text;
    std::function<void()> onSure;
    std::string sureText;
    std::function<void()> onCancel;
    std::string cancelText;
    std::optional<int> timeout;  // seconds until it cancels itself
    std::string about = {};      // by which the server withdraws it
};

struct Selection {
    // The states of the boxes; nothing for a hidden box, and when the time has run out.
    using Callback = std::function<void(std::optional<bool> first, std::optional<bool> second)>;
    struct Box {
        std::string text;
        bool selected = false;
    };

    std::array<std::optional<Box>, 2> boxes;
    Callback cancelCallback;
    std::string sureTxt, cancelTxt;
    int timeout = 0;
};

}  // namespace vuro
