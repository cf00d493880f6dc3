#include "features/rewards/parts/EventText.h"

#include "config/rewards/FaceConf.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

void showEventText(Node& panel, std::string_view markup, float lineSpace) {
    const std::string tags =
        ToNewRichStr(valueToString("<color=0x964819FF>", markup, "</color>"), FaceConf::getDataLen() + 1);
    panel.removeChildren();
    Node* text = panel.add(CreateRichItemEx(panel.width(), 0, tags, 20, {lineSpace}));
    text->setPosition(0, panel.height() - text->height());
}

}  // namespace vuro
