#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

// The sub-layers of TipsLayer that show one announcement after another. `forgetWaiting` lets the one on screen end.
namespace vuro {

class BottomBar final : public Node {
public:
    void show(std::string_view text, bool urgent);
    void forgetWaiting();

private:
    void showNext();

    std::deque<std::string> urgent_, ordinary_;
};

class Banners final : public Node {
public:
    void show(std::string_view imagePath);
    void forgetWaiting() { waiting_.clear(); }

private:
    void showNext();

    std::deque<std::string> waiting_;
};

// Texts that scroll from right to left.
class Marquee final : public Node {
public:
    enum class Kind { Top, Decorated };

    explicit Marquee(Kind kind) : kind_(kind) {}

    void show(std::string_view text);
    void forgetWaiting() { waiting_.clear(); }
    void clear();
    void setInFight(bool inFight);  // the decorated panel makes room for the battle's own

private:
    void showNext();
    Node& addTopFrame();  // both answer the box that cuts the text
    Node& addDecoratedFrame();

    Kind kind_;
    std::deque<std::string> waiting_;
    bool inFight_ = false;
};

}  // namespace vuro
