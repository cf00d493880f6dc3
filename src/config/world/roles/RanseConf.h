/*
 * Builds the table of dye schemes for hair and clothes at compile time and finds rows in it. The
 * hue tables and their helpers give a row its colours by role, kRows joins these with names and
 * prices, and the lookups hand out views of that one constant table. A returned row therefore
 * lives as long as the program and is not the caller's to free.
 */
#pragma once

#include <algorithm>
#include <array>
#include <span>

#include "config/world/RowText.h"
#include "core/constants/Objects.h"

namespace vuro {

struct DyeRow {
    int mtype = 0;     // the body part: hair or clothes
    int id = 0;        // the scheme
    int zhuanzhi = 0;  // the role's form: 0 ordinary, 1 after the job change, 2 star god
    // Counts from 1 through the whole table: hair takes 1 to 6, clothes 7 to 33.
    int index = 0;
    RowText name;
    std::array<int, g_ROLE_JOB_MAX> jobcolor{};  // by role: a hue, 360 for stone grey, 0 for none
    std::array<int, 2> item1{}, item2{};         // item and count
};

namespace ranseConf {

using Hues = std::array<int, g_ROLE_JOB_MAX>;

// Clothes schemes 1 to 7.
inline constexpr Hues kOrdinaryHues[] = {
    {30, 30, 40, 40, 100, 30, 30, 20, 30, 30, 40, 30, 40, 30},
    {80, 80, 60, 90, 130, 90, 90, 80, 140, 60, 140, 160, 140, 160},
    {160, 160, 140, 150, 290, 130, 320, 130, 190, 100, 190, 190, 190, 190},
    {180, 180, 190, 190, 320, 320, 170, 170, 320, 190, 240, 210, 240, 210},
    {240, 240, 240, 240, 40, 190, 130, 240, 60, 150, 100, 110, 100, 110},
    {280, 280, 280, 280, 170, 230, 240, 280, 100, 280, 270, 240, 270, 240},
    {320, 320, 320, 320, 230, 270, 280, 320, 280, 320, 320, 320, 320, 320},
};
// Shared by forms 1 and 2.
inline constexpr Hues kChangedHues[] = {
    {30, 30, 40, 30, 320, 320, 30, 20, 330, 320, 40, 40, 40, 40},
    {130, 130, 60, 90, 280, 260, 90, 210, 260, 270, 90, 90, 90, 90},
    {180, 180, 140, 150, 220, 190, 180, 130, 200, 210, 160, 160, 160, 160},
    {200, 200, 190, 190, 180, 150, 320, 170, 150, 190, 210, 200, 210, 200},
    {250, 250, 240, 240, 130, 110, 260, 80, 100, 140, 240, 280, 240, 280},
    {100, 100, 280, 280, 70, 70, 230, 260, 50, 40, 280, 230, 280, 230},
    {300, 300, 320, 320, 40, 30, 120, 300, 130, 110, 320, 320, 320, 320},
};

constexpr Hues forAll(int colour) {
    Hues hues;
    hues.fill(colour);
    return hues;
}

// Schemes 0 and 8 must be answered first, since the tables hold only 1 to 7. Scheme 3 in form 2
// reads kChangedHues[2], so the first role gets 180.
constexpr Hues clothesHues(int scheme, int form) {
    if (scheme == 0) return forAll(0);
    if (scheme == 8) return forAll(360);
    return (form == 0 ? kOrdinaryHues : kChangedHues)[scheme - 1];
}

// The loops make 6 hair rows and 3 times 9 clothes rows, which fill the array exactly. Whoever
// changes a loop bound must change the 33 too.
inline constexpr auto kRows = [] {
    constexpr std::string_view kLabels[] = {"方案", "转职方案", "星神方案"};
    std::array<DyeRow, 33> rows;
    int count = 0;
    const auto add = [&](int part, int scheme, int form, const Hues& hues, int price) {
        // Clothes scheme 6 gets {32005, 10} and {32005, 5}, while scheme 0 gets {32004, 4} and
        // {32004, 2}.
        const int item = scheme < 5 ? 32004 : 32005;
        const bool undyed = scheme == 0;
        DyeRow& row = rows[count++];
        row = {part,
               scheme,
               form,
               count,
               {kLabels[form], scheme},
               hues,
               {item, undyed ? 4 : price},
               {item, undyed ? 2 : 5}};
    };
    // For hair, jobcolor holds the scheme number itself, the same for every role.
    for (int scheme = 0; scheme <= 5; ++scheme) add(OBJECTBODY_HAIR, scheme, 0, forAll(scheme), 20);
    for (int form = 0; form <= 2; ++form) {
        for (int scheme = 0; scheme <= 8; ++scheme)
            add(OBJECTBODY_CLOTHES, scheme, form, clothesHues(scheme, form), 10);
    }
    return rows;
}();

constexpr std::span<const DyeRow> data() { return kRows; }

// Null when no row matches. Hair has rows in form 0 only, so any other form finds nothing for it.
inline const DyeRow* getInfo(int part, int scheme, int form = 0) {
    const auto found = std::ranges::find_if(
        kRows, [&](const DyeRow& row) { return row.mtype == part && row.id == scheme && row.zhuanzhi == form; });
    return found == kRows.end() ? nullptr : &*found;
}

}  // namespace ranseConf

}  // namespace vuro
