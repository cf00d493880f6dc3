#include "features/rewards/parts/EventText.h"

#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

std::string brownText(std::string_view markup, std::optional<int> faceLimit) {
    return ToNewRichStr(valueToString("<color=0x964819FF>", markup, "</color>"), faceLimit.value_or(allFaces()));
}

void showEventText(Node& panel, std::string_view markup, float lineSpace) {
    panel.removeChildren();
    Node* text = panel.add(CreateRichItemEx(panel.width(), 0, brownText(markup), 20, {lineSpace}));
    text->setPosition(0, panel.height() - text->height());
}

}  // namespace vuro
