#pragma once

#include "engine/widget/TableView.h"

namespace vuro {

// One chest of the carousel.
class ChestUnit final : public TableViewCell {
public:
    void init(int box);
    void setRoleScale(float factor);

private:
    Node* holder_ = nullptr;
};

// The three chests in a row that seems endless. It comes to rest with one in the middle, which is the largest.
class Carousel final : public TableView {
public:
    static constexpr int num = 30, distance = 270, tableViewHeight = 300, maxCount = 3;

    Carousel();

    void start(int box, std::function<void()> onCentred);
    void moveTo(int box);
    int centredBox() const;

private:
    float travelled() const { return -getContentOffset().x; }
    void jumpTo(int travel) { setContentOffset({-travel, 0}); }
    void snap();
    void updateView();

    std::function<void()> onCentred_;
};

}  // namespace vuro
