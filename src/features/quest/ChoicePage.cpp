#include "features/quest/ChoicePage.h"

namespace vuro {

namespace {

constexpr float kCardGap = 18;

}  // namespace

ChoicePage::ChoicePage(std::string className, std::string layout) : BasePage(std::move(className)) {
    setLayout(std::move(layout));
}

void ChoicePage::pose(std::string_view title, std::string_view question, const std::vector<Choice>& choices) {
    setText("windowTitle", title);
    setText("txtQuestion", question);
    Widget& row = get("choices");
    const float step = get("card").width() + kCardGap;
    float x = (row.width() - step * static_cast<float>(choices.size()) + kCardGap) / 2;
    for (int number = 1; const Choice& choice : choices) {
        Node* card = row.add(get("card").clone(), 0, valueToString("choice", number++));
        card->setVisible(true);
        card->setPosition(x, 0);
        x += step;
        Node* frame = card->find("frame");
        frame->add(choice.picture)->setPosition(choice.picture->position() + frame->size().center());
        card->find<Widget>("txtNote")->setText(choice.note);
        card->find<Widget>("btnChoose")->setText(choice.label);
        button(card->name(), choice.chosen);
        button(card->name() + "__btnChoose", choice.chosen);
    }
}

}  // namespace vuro
