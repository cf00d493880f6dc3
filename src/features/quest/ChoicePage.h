#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// A question and a few cards, of which the player taps one.
class ChoicePage : public BasePage {
protected:
    struct Choice {
        std::string label, note;
        Ref<Node> picture;             // stands on the middle of the card's picture frame
        std::function<void()> chosen;  // the page is still open
    };

    explicit ChoicePage(std::string className, std::string layout = "TaskChoice");
    void pose(std::string_view title, std::string_view question, const std::vector<Choice>& choices);
};

}  // namespace vuro
