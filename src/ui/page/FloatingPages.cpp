#include "ui/page/FloatingPages.h"

#include "engine/Tap.h"
#include "ui/page/BasePage.h"
#include "ui/scene/GameScene.h"

namespace vuro {

void moveToUpperLayer(BasePage& page) {
    Node& layer = sceneLayer(Layer::WinLayer2);
    for (Node* part : std::initializer_list<Node*>{page.mask(), page.bg()}) {
        if (part && part->parent() != &layer) layer.add(part->detach());
    }
}

void closeOnTouchOutside(BasePage& page) {
    page.RemoveMask();
    page.bg()->addTouchListener({.began = [&page](Touch& touch) {
        const bool isOutside = page.bg() && !page.bg()->contains(touch.location);
        if (isOutside && !isSecondOfDoubleTap(Tap::now(touch.location, true))) page.Close();
        return false;
    }});
}

}  // namespace vuro
