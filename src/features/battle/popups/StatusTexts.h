#pragma once

#include <string>
#include <vector>

#include "config/combat/StatusConf.h"
#include "features/battle/fight/CombatEvents.h"

// A fighter's state in words.
namespace vuro::StatusTexts {

inline constexpr int kEveryCategory = 0, kLastCategory = 7;

struct Listed {
    FighterTipStatus status;
    const StatusRow* row;

    int category() const;
    std::string icon() const;
    bool hasIcon() const;
};

std::vector<Listed> listed(const std::vector<FighterTipStatus>& statuses);  // those that tips may show

std::string life(const FighterTipInfo& info);
std::string skillPoints(const FighterTipInfo& info);
std::string_view categoryName(int category);

// Markup, with its line breaks.
std::string paragraph(const Listed& entry, std::string_view imageName);
std::string compact(const Listed& entry);

}  // namespace vuro::StatusTexts
