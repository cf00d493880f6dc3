/*
 * Checks the tables behind speeds, effects, sounds and animations: which row a lookup settles on,
 * what it answers when none fits, and whether the files that rows name are there. Sounds are
 * gathered from four tables into one list and then read, so a new sound is covered as soon as its
 * row exists. The last test gives AnimationCsv a small file of its own and then has it load that
 * file into the shared table.
 */
#include "config/combat/SkillsConf.h"
#include "config/world/SpeedInfoConf.h"
#include "config/world/effects/AnimationCsv.h"
#include "config/world/effects/BodyEffect2DConf.h"
#include "config/world/effects/BodyEffect3DInfoConf.h"
#include "config/world/effects/EffectConf.h"
#include "config/world/effects/SoundIdConf.h"
#include "config/world/effects/SpineAnimateConf.h"
#include "config/world/roles/JobClassConf.h"
#include "engine/audio/SoundFile.h"
#include "support/AnimationFiles.h"
#include "support/Game.h"

namespace vuro {
namespace {

TEST(EffectTables, SpeedComesFromTheMountBeforeTheBody) {
    // The mount decides first: 104 gives 1.8 on land and 1.5 in the air with any of these bodies.
    // Mounts 0, -1 and 999 leave the choice to the body, so 1001118 gives 0.2 for both, and the
    // other bodies here get 1 and 1.2.
    const struct {
        int mount, body;
        double land, air;
    } kCases[] = {{0, 0, 1, 1.2},       {104, 1000003, 1.8, 1.5}, {0, 1001118, 0.2, 0.2},
                  {0, 1000003, 1, 1.2}, {104, 1001118, 1.8, 1.5}, {999, 1001118, 0.2, 0.2},
                  {-1, 0, 1, 1.2},      {104, -1, 1.8, 1.5},      {999, 0, 1, 1.2}};
    for (const auto& [mount, body, land, air] : kCases) {
        EXPECT_EQ(SpeedInfoConf::getConfigSpeed(mount, body, false), land) << mount << " " << body;
        EXPECT_EQ(SpeedInfoConf::getConfigSpeed(mount, body, true), air) << mount << " " << body;
    }
}

TEST(EffectTables, SearchesFallBack) {
    EXPECT_EQ(BodyEffect2DInfoConf::getConfigInfo(1000003, 0, 50001)->id, 1);
    // For the second key -1 means the same as 0, and both find row 1; a body of 0 finds no row.
    EXPECT_EQ(BodyEffect2DInfoConf::getConfigInfo(1000003, -1, 50001)->id, 1);
    EXPECT_EQ(BodyEffect2DInfoConf::getConfigInfo(1000003, 1000405, 50001)->id, 2);
    EXPECT_FALSE(BodyEffect2DInfoConf::getConfigInfo(0, 0, 50001));

    EXPECT_EQ(SpineAnimateConf::getInfo(1200004)->faceDir, 3);
    EXPECT_EQ(SpineAnimateConf::getInfo(1200001, 3)->faceDir, 7);
    EXPECT_FALSE(SpineAnimateConf::getInfo(5));

    EXPECT_EQ(BodyEffect3DInfoConf::getInfoByBindName(1003100, "shushi_nan_3")->id, 2);
    EXPECT_FALSE(BodyEffect3DInfoConf::getInfoByBindName(1003150, "shushi_nan_3"));
    EXPECT_EQ(BodyEffect3DInfoConf::getConfigInfoByModelId(1003100).size(), 4u);

    // Effect 5555 has no single null answer: its offset is -60 both ways, its scale 1 and its
    // sound absent.
    EXPECT_EQ(EffectConf::getEffectFixXY(5555), std::pair(-60, -60));
    EXPECT_EQ(EffectConf::getSound(5555), std::nullopt);
    EXPECT_EQ(EffectConf::getEffectScale(5555), 1);
    EXPECT_EQ(JobClassConf::getAttackSound(3), "sound/skillSounds/18201.mp3");
    EXPECT_EQ(JobClassConf::getHurtSound(5555), std::nullopt);
    EXPECT_EQ(JobClassConf::getClass(1)->hueOfSlot(8), std::nullopt);
}

TEST(EffectTables, EveryNamedFileExists) {
    std::vector<std::optional<std::string>> sounds;
    for (const auto& row : EffectConf::data()) sounds.push_back(EffectConf::getSound(row.id));
    for (const auto& row : SkillsConf::data()) sounds.push_back(SkillsConf::getSound(row.id));
    for (const auto& row : SoundIdConf::data()) sounds.emplace_back(row.soundPath);
    for (const auto& row : JobClassConf::data()) {
        sounds.insert(sounds.end(), {JobClassConf::getAttackSound(row.id), JobClassConf::getHurtSound(row.id)});
    }
    // A row without a sound passes. The message is built only on failure, and then path is known
    // to hold a value, so it can be dereferenced there.
    for (const auto& path : sounds) EXPECT_TRUE(!path || SoundFile::read(*path)) << *path;

    // An empty table would let the loop below pass without checking anything.
    EXPECT_FALSE(AnimationCsv::data().empty());
    for (const auto& [id, row] : AnimationCsv::data())
        EXPECT_TRUE(row.hasFace || (row.aniPath.empty() ? row.bgId > 0 : Files::exists(row.aniPath))) << id;
}

TEST(EffectTables, AnimationLinesMayBeShortOrRepeated) {
    Game game({.start = Game::Start::Engine});
    // The header, the empty line and the negative id bring no rows, and the later 1001 line
    // replaces the earlier one. That leaves 1001, 1002 and 1000101. The file has to be in place
    // before initCsvInfo reads it.
    provideFile("config/animation.csv",
                "id,aniPath\n\n-5,x\n1001,first\n1002,short\n1000101,both\n"
                "1001,second,1,1,7,80,5,,,,,,,,9,30,1;2,3,4,200,word,1300\n");
    AnimationCsv::initCsvInfo();
    EXPECT_EQ(AnimationCsv::data().size(), 3u);

    const Animation2DRow& full = *AnimationCsv::get2DAniConfig(1001);
    // The face fields run from the 5 to the 9 with seven empty ones between, so the 9 lands in
    // faceInfo[8].
    EXPECT_EQ(std::tie(full.aniPath, full.bgId, full.faceInfo[8], full.attackLen, full.trans, full.desc),
              std::tuple("second", 7, 9, 30, 200, "word"));
    // The last field counts in thousandths: 1300 gives 1.3 for both scales.
    EXPECT_EQ(std::tie(full.timeScale, full.fightTimeSc), std::tuple(1.3, 1.3));
    const Animation2DRow& bare = *AnimationCsv::get2DAniConfig(1002);
    // A line that ends early gets defaults, and here the two scales differ: 1 for timeScale, 1 /
    // 1.3 for fightTimeSc.
    EXPECT_EQ(std::tie(bare.attackLen, bare.trans, bare.timeScale, bare.fightTimeSc), std::tuple(-1, 255, 1., 1 / 1.3));

    EXPECT_EQ(AnimationCsv::bodyKind(1002), AnimationCsv::BodyKind::Frames);
    // This id has an animation line too, yet Model takes precedence over Frames.
    EXPECT_EQ(AnimationCsv::bodyKind(1000101), AnimationCsv::BodyKind::Model);
    EXPECT_EQ(AnimationCsv::bodyKind(1003), AnimationCsv::BodyKind::Unknown);
}

}  // namespace
}  // namespace vuro
