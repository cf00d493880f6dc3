#include "features/rewards/parts/Digits.h"

#include "engine/widget/ImageView.h"

namespace vuro {

namespace {

constexpr size_t kMostDigits = 20;

}  // namespace

void showDigits(Node& panel, std::string_view number, std::string_view imageStem, std::string_view nameStem) {
    panel.removeChildren();
    Node* line = panel.add(make<Node>());
    float width = 0;
    for (int place = 1; const char character : number.substr(0, kMostDigits)) {
        if (character != '.' && (character < '0' || character > '9')) continue;
        const std::string path = valueToString(imageStem, character == '.' ? "dot" : std::string(1, character), ".png");
        ImageView* digit = line->add(make<ImageView>(path), 0, valueToString(nameStem, place++));
        digit->setPosition(width + digit->width() / 2, 0);
        width += digit->width();
    }
    const float scale = width > panel.width() ? panel.width() / width : 1;
    line->setScale(scale);
    line->setPosition((panel.width() - width * scale) / 2, panel.height() / 2);
}

}  // namespace vuro
