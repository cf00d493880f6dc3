#pragma once

#include <map>
#include <variant>

#include "ui/page/BasePage.h"

namespace vuro {

// The bar that slides out at the top left of a fight, with copies of the home screen's buttons and their red dots.
class FightBtnUI final : public Page<FightBtnUI> {
public:
    using Key = std::variant<std::string, Node::Tag>;

    FightBtnUI();

    void resetPosition();
    void SetRedData(const Key& key, std::optional<bool> red);  // kept while the bar is closed
    void updateUIBtn(bool rebuild);                            // without: only the bars that miss a button
    bool CheckOutRed() const;
    void showSample() override;

private:
    // One row, and the home screen's buttons that belong on it.
    struct Bar {
        Widget& panel;
        std::vector<Node*> sources;
        bool fromTheRight = false;
    };

    void AfterCreate() override;
    void Reset() override;

    std::vector<Bar> bars() const;
    Bar baseBar() const;
    void rebuildBar(const Bar& bar);
    bool checkBtnInPanel(const Node& source, const Node& panel);
    bool checkBar(const Bar& bar);
    void updateAllUIBtnRed();
    void updateRedData();
    void refresh();
    void switchIcon();
    void btnShow();
    void btnHide();

    std::map<Key, bool> reddata;
    bool redflag = false;    // a copied button has a dot
    bool bIconShow = false;  // the base bar has the first of the home screen's two sets
};

}  // namespace vuro
