#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The bar that fills while the player prays, gathers or digs. It lies on the home screen and blocks nothing.
class TaskProgress final : public Page<TaskProgress> {
public:
    static constexpr double kDefaultSeconds = 2.5;

    TaskProgress() : Page("TaskProgress") { setPartOfPlace(); }

    // Shows it, also anew. When the bar is full it closes and runs `then`; closed before, it doesn't.
    void showTitleByTime(std::string_view title, std::function<void()> then, double seconds = kDefaultSeconds);
    void onceClosed(std::function<void()> call) { closed_ = std::move(call); }  // however the running bar ends
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    std::function<void()> closed_;
};

}  // namespace vuro
