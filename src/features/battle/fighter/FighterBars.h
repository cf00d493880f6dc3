#pragma once

#include "engine/scene/Node.h"
#include "features/battle/records/FighterRecord.h"

namespace vuro {

class TFighter;

// The life and skill-point bars over a fighter, and its name below it.
class FighterBars {
public:
    explicit FighterBars(TFighter& fighter);

    // A value that isn't given stays.
    void setHp(std::optional<int64_t> current, std::optional<int64_t> maximum);
    void setSp(std::optional<int64_t> current, std::optional<int64_t> maximum);

    void setHpBar(float percent);
    void setMpBar(float percent);
    void setHPY(float height);
    void resetHPHeight();
    void hideMpBar(bool hide);
    void setHpBossBar();
    void setHpRedBar();
    void hideTimer(bool shown = false);  // true shows the command timer
    void setTypeIcon(const FighterRecord& record);
    std::string typeIcon() const;  // its picture
    void setShown(bool shown);     // never with `hide_hp`

    void SetName(std::string_view name);
    void setNameColor(Color color);
    void keepNameOverGauge();  // for those who stand lowest

    Node* hpTopBar = nullptr;  // null when its layout can't be loaded
    Node* nameSprite = nullptr;
    float hpY = HPBAR_OFFSET;

private:
    void load(std::string_view layout);
    void setPartVisible(std::string_view name, bool visible);

    TFighter& fighter_;
};

}  // namespace vuro
