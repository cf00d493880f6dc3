/*
 * Follows the references between the combat tables and expects each one to lead to something that
 * exists: skills, items, images, bodies, maps and sounds. Where a table repeats a name from
 * another, the two must agree. The tests walk from an owner, such as a job, a general or a fight,
 * down to what it names, using the shared expect functions and the two helpers below. They change
 * nothing and don't depend on one another.
 */
#include <gmock/gmock.h>

#include "base/Text.h"
#include "config/References.h"
#include "config/Table.h"
#include "config/combat/JobConf.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/baby/BabyEnergyConf.h"
#include "config/combat/baby/BabySkillConf.h"
#include "config/combat/fight/TestFightInfoConf.h"
#include "config/combat/fight/TestFighterConf.h"
#include "config/combat/fight/ZhenfaConf.h"
#include "config/combat/generals/HongChenConf.h"
#include "config/combat/generals/StarGeneralConf.h"
#include "config/combat/generals/StarGeneralTrainConf.h"
#include "config/combat/generals/TrainConf.h"
#include "config/combat/pets/PetSuperSkillConf.h"
#include "config/combat/skills/CharacterSkillsConf.h"
#include "config/combat/skills/HeroSkillConsumeConf.h"
#include "config/combat/skills/SkillLevelUpConf.h"
#include "config/combat/skills/SkillRecommandConf.h"
#include "config/combat/skills/TblSkillEntryConf.h"
#include "config/world/Object3DBodyConf.h"
#include "config/world/effects/SoundIdConf.h"
#include "config/world/maps/MapInfoConf.h"

namespace vuro {
namespace {

void expectBody(int body) {
    // Zero stands for no body, so it needs neither a row nor an image.
    if (body == 0) return;
    EXPECT_TRUE(Object3DBodyConf::getConfig(body)) << "body " << body;
    expectImage("roleIcon/", body);
}

// The numbers of a list that is joined by "<>": of each entry the piece at `position` between the separators.
std::vector<int> numbersIn(std::string_view list, std::string_view separator = "|", size_t position = 0) {
    std::vector<int> numbers;
    for (const std::string& entry : split(list, "<>")) {
        // With the defaults "12|3<>15|4" gives 12 and 15; with ":" and position 1, "a:7<>b:9"
        // gives 7 and 9. Empty entries are passed over, so a trailing "<>" does no harm, but an
        // entry with too few pieces fails in at().
        if (!entry.empty()) numbers.push_back(Value(split(entry, separator).at(position)).toInt());
    }
    return numbers;
}

TEST(DesignTables, SkillTreesNameWhatExists) {
    for (int job = 1; job <= 14; ++job) {
        // Each job from 1 to 14 needs a row, as the result is used without a check.
        const CharacterSkillsRow& tree = *CharacterSkillsConf::getInfoByJob(job);
        for (int type = 1; type <= tree.kTypes; ++type) {
            // The two lists run side by side: the level at a position belongs to the skill at the
            // same position, so they must be changed together.
            EXPECT_EQ(tree.skillList(type).size(), tree.openLevel(type).size());
            for (int skill : tree.skillList(type)) {
                expectSkill(skill);
                const SkillEntryRow entry = TblSkillEntryConfig::getInfo(skill).value();
                EXPECT_EQ(entry.fldName, SkillsConf::getSkillById(skill).name);
                // The second piece of each entry is the number of another skill, which must exist
                // too.
                std::ranges::for_each(numbersIn(entry.fldSubIndexInfo, ":", 1), expectSkill);
            }
        }
        std::ranges::for_each(tree.heroskill, expectSkill);
        std::ranges::for_each(tree.xingShenSkill, expectSkill);
        expectItem(HeroSkillConsumeConf::getInfo(tree.heroskill[3], 1).value().itemid);
        for (const SkillLevelUpRow* advice : SkillLevelUpConf::getInfoByJob(jobClassOf(job))) {
            for (std::string_view steps : advice->target) {
                for (int skill : numbersIn(steps, "_"))
                    EXPECT_LE(tree.openLevelOf(skill).value(), std::max(advice->level, 1)) << skill;
            }
        }
    }
}

TEST(DesignTables, CompanionsNameWhatExists) {
    for (int type = 1; type <= 4; ++type)
        std::ranges::for_each(numbersIn(skillRecommand::getInfoByType(type)->skillId), expectSkill);
    for (const PetSuperSkillRow& family : PetSuperSkillConf::data()) {
        for (int skill : {family.id, family.lId}) expectSkill(skill);
        // The family keeps a copy of the skill's name, so renaming the skill means changing both
        // tables.
        EXPECT_EQ(SkillsConf::getSkillById(family.sId).name, family.sName);
        expectItem(family.stuffId);
    }
    for (int id = 1; id <= 5; ++id) expectImage("itemsIcon/", BabyEnergyConf::getInfo(id)->icon);
    for (const auto tree : {BabyYuShouSkillConf::getData(), BabyZhanDouSkillConf::getData()}) {
        for (const BabySkillRow& skill : tree) {
            EXPECT_EQ(SkillsConf::getSkillById(skill.skillId).name, skill.skillName[0]);
            std::ranges::for_each(skill.upItem, expectItem);
        }
    }
    for (const StarGeneralRow& general : StarGeneralConf::data()) {
        SCOPED_TRACE(general.id);
        expectBody(general.shape);
        expectImage("godui/pet/petType", general.job);
        std::ranges::for_each(general.skills, expectSkill);
        EXPECT_EQ(JobNameConf::getJobName(general.job)->name, general.jobName);
        // Each general needs four trainings, under keys such as "20000_1" to "20000_4". A missing
        // one throws at value() and ends the test.
        for (int map = 1; map <= 4; ++map) {
            const auto training = StarGeneralTrainConf::getInfoByIndex(valueToString(general.id, "_", map)).value();
            expectSkill(training.skillId);
            // Item ids stand at the even positions only, so the loop goes in steps of two.
            for (size_t i = 0; i < training.itemArr.size(); i += 2) expectItem(training.itemArr[i]);
        }
        // Skins are optional, but a general that has them must also have skill limits, and its
        // default skin must be the general's own shape.
        if (const auto skins = hongChenSkinDataCnf::getSkinDataById(general.id)) {
            EXPECT_EQ(skins->skinDefault, general.shape);
            std::ranges::for_each(numbersIn(skins->skinList), expectBody);
            const TrialSkillLimits limits = hongChenSkillLimitCnf::getSkillLimitById(general.id).value();
            // The limits are keyed by text, such as "80256", so the key is turned into a number
            // first.
            for (const auto& [skill, limit] : limits) expectSkill(Value(skill).toInt());
        }
    }
}

TEST(DesignTables, FightsNameWhatExists) {
    for (const ZhenfaRow& formation : ZhenfaConf::data()) {
        expectItem(formation.itemid);
        expectImage("itemsIcon/", formation.icon);
    }
    // The loop ends at the first number without a row, so chapters must be numbered from 1 without
    // a gap. The teaching fight's rows below are walked the same way.
    for (int number = 1; const TrainTotalRow* chapter = TrainTotalConf::getInfo(number); ++number) {
        EXPECT_TRUE(Table::find(MapInfoConf::data(), chapter->mapid));
        for (int boss : chapter->list) EXPECT_TRUE(TrainIndexConf::getInfo(boss));
    }
    // Holds the fighters visible so far. It begins with those not hidden at the start and grows as
    // the rows bring in others, so the rows must be read in the order of their index.
    std::set<int> onStage;
    for (const TestFighterRow* fighter : testFighterConf::getFighter(4, 0)) {
        expectBody(fighter->body);
        if (!fighter->addhide) onStage.insert(fighter->index);
    }
    for (int index = 1; const TestFightInfoRow* row = testFightInfoConf::getInfoByIndex(index); ++index) {
        SCOPED_TRACE(index);
        expectBody(row->talkbody.entry(1));
        expectSkill(row->fightskill.entry(1));
        // Zero means that the row has no sound.
        EXPECT_TRUE(row->soundId == 0 || SoundIdConf::getInfo(row->soundId));
        // Newcomers are added before the checks, because a fighter may appear and act within the
        // same row.
        onStage.insert(row->talkshowindex.begin(), row->talkshowindex.end());
        // Whoever strikes must be on stage already, and the next line asks the same of whoever is
        // hurt.
        EXPECT_THAT(std::vector(row->fightatk.begin(), row->fightatk.end()), testing::IsSubsetOf(onStage));
        for (const ScriptedHurt& hurt : row->fightinfo) EXPECT_TRUE(onStage.contains(hurt.fighter));
    }
}

}  // namespace
}  // namespace vuro
