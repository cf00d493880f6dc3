#include "ui/page/Tabs.h"

#include "engine/widget/Button.h"
#include "ui/page/PageSounds.h"

namespace vuro {

void selectTab(const std::vector<Node*>& buttons, Node::Tag chosen) {
    for (Node* node : buttons) {
        if (auto* button = dynamic_cast<Button*>(node)) button->setSelected(button->tag() == chosen);
    }
}

void bindTabs(Node& row, int first, const std::function<void(int tag)>& show) {
    const auto choose = [&row, show](int tag) {
        selectTab(row.children(), tag);
        show(tag);
    };
    for (Node* node : row.children()) {
        auto* tab = dynamic_cast<Button*>(node);
        if (!tab) continue;
        tab->onClick([tab, choose] {
            if (tab->isSelected()) return;
            PlayDefSound();
            choose(static_cast<int>(tab->tag()));
        });
    }
    choose(first);
}

}  // namespace vuro
