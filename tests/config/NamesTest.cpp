/*
 * Checks the name lists, the random names joined from them, and the words for jobs, equipment
 * slots and qualities. The lists are compared as sets, which shows how many names differ. The
 * random test draws 200 names for each sex and takes them apart again.
 */
#include <gtest/gtest.h>

#include <set>

#include "config/names/NameConf.h"
#include "config/names/NameData.h"
#include "config/names/Vocabulary.h"
#include "core/constants/Items.h"

namespace vuro {
namespace {

using Names = std::set<std::string>;

Names distinct(std::span<const std::string> names) { return {names.begin(), names.end()}; }

TEST(NameConf, ListsHaveTheirSizesAndNoNameTwiceByAccident) {
    EXPECT_EQ(distinct(FirstNameConf::getData()).size(), 95u);
    EXPECT_EQ(distinct(BoyNameConf::getData()).size(), 1970u);
    EXPECT_EQ(distinct(GirlNameConf::getData()).size(), 2505u);
    // Indexes start at 1. The family names run to 99 although just 95 differ, so some stand in the
    // list more than once.
    EXPECT_TRUE(FirstNameConf::getFirstNameByIndex(99) && GirlNameConf::getGirlNameByIndex(2505));
    EXPECT_FALSE(FirstNameConf::getFirstNameByIndex(0) || FirstNameConf::getFirstNameByIndex(100) ||
                 BoyNameConf::getBoyNameByIndex(1971));

    Names characters;
    // The first 1414 names have two characters of three UTF-8 bytes each, hence the cut at byte 3.
    // Their characters must be exactly the one-character names that follow.
    for (const std::string& name : BoyNameConf::getData().first(1414))
        characters.insert({name.substr(0, 3), name.substr(3)});
    EXPECT_EQ(characters, distinct(BoyNameConf::getData().subspan(1414)));
}

TEST(NameData, JoinsAFamilyNameAndAGivenNameOfTheSex) {
    const Names families = distinct(FirstNameConf::getData());
    for (int sex : {0, 1, 2}) {
        const Names given = distinct(sex == 0 ? BoyNameConf::getData() : GirlNameConf::getData());
        Names drawn;
        for (int i = 0; i < 200; ++i) {
            const std::string name = NameData::random_name(sex);
            const auto splitsAt = [&](size_t at) {
                return families.contains(name.substr(0, at)) && given.contains(name.substr(at));
            };
            // Nothing separates the two parts, and a family name has one or two characters, so
            // both cuts are tried.
            EXPECT_TRUE(splitsAt(3) || splitsAt(6)) << name;
            drawn.insert(name);
        }
        // Chance repeats are allowed, but a generator stuck on a few names fails.
        EXPECT_GT(drawn.size(), 150u);
    }
}

TEST(Vocabulary, NamesJobsAndSlotsAlsoOutsideTheirRanges) {
    // The word for the weapon slot depends on the job and is empty for job 6, while the helmet
    // keeps its name. An unknown type is shown as its number behind a question mark.
    const std::pair<std::string, std::string> cases[] = {
        {std::string(Func::getJobName(14, 1)), "御灵"},
        {std::string(Func::getJobName(3, 2)), "炎煌"},
        {std::string(Func::getJobName(0)), "天兵"},
        {std::string(Func::getNameByJob(9)), "巫灵"},
        {std::string(Func::getEquipPosName(g_ITEM_SUBTYPE_WU_QI, 5)), "铃铛"},
        {std::string(Func::getEquipPosName(g_ITEM_SUBTYPE_WU_QI, 6)), ""},
        {std::string(Func::getEquipPosName(g_ITEM_SUBTYPE_TOU_KUI, 6)), "头盔"},
        {Func::parseTypeAndJob(g_EQUIP_WEAPON, 40), "40级武器"},
        {Func::parseTypeAndJob(9, 40), "40级?9"},
    };
    for (const auto& [word, expected] : cases) EXPECT_EQ(word, expected);
    EXPECT_FALSE(Func::getColorByQuality(6) || Func::getSkillTips(1) || Func::getPetQua(6));
    EXPECT_EQ(Func::getSkillTips(6), "金");
}

}  // namespace
}  // namespace vuro
