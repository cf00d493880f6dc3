#pragma once

#include <array>
#include <vector>

#include "ui/cells/EquipListItem.h"
#include "ui/tips/BaseUI.h"

namespace vuro {

class Label;
class ScrollView;

// The details of a piece of star equipment: attributes with the gains of its next star, stones and description.
class EquipInfo final : public BaseUI {
public:
    static constexpr int kLines = 6;

    static EquipInfo* create(Node& parent, float x, float y);
    EquipInfo();  // throws when its layout can't be read

    void showEquipInfo(const EquipmentRecord& record);
    void dispose();  // leaves it empty for good

    // Lines count from 1; those beyond the last are not shown.
    void resetTextVisible();
    void setLeftText(int line, std::string_view text, bool isAdd);
    void setRightText(int line, std::string_view text);

    struct Gains {
        int addedLines = 0;
        std::vector<bool> arrows;  // by line
    };
    Gains showNextStarAdd(const std::vector<int>& currentKeys, int id, int star);
    static void setStarStoneStaff(Node& row, int stoneItemId);

private:
    struct Line {
        Label *left, *right;
        Node* arrow;  // the layout may lack it
        bool bAdd = false;
    };

    void initPropertyText();
    void showAlphaAimation();
    void pulse();
    std::vector<Node*> showStones(const std::array<int, 4>& stones);
    void arrange(int lineCount, const std::vector<bool>& arrows, const std::vector<Node*>& stones);

    ScrollView* list_ = nullptr;  // null once disposed
    EquipListItem* m_EquipIcon = nullptr;
    std::array<Line, kLines> lines_;
    int pulseOpacity_ = 255, pulseStep_ = -5;
};

}  // namespace vuro
