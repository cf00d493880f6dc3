// A chapter's last fight can be lost. The verdict says what to do, and the task leads back to the fight.

#include "features/battle/Fights.h"
#include "journey/Traveller.h"
#include "model/pets/PetInfoData.h"
#include "server/features/Pets.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Items.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

TEST(Defeat, NamesWhatIsLeftUndoneAndIsAvengedAtOnce) {
    constexpr int kFinale = 17508;
    int64_t vigour = -10'000;  // more than the dice can outweigh; the server asks for it until the player has left
    Traveller player({.draw = true});
    OnlineGame& game = player.game;
    game.server.addingBonuses.connect(
        [&](const server::Role&, server::Attributes& bonuses) { bonuses[server::Attr::MHP] += vigour; });
    player.enterAtTask(kFinale);
    const int64_t pet = server::petsOf(player.role())[0].oid;
    const auto isWorn = [](const ItemRecord& item) { return item.pos == g_ITEM_POSITION_WILD; };
    for (const ItemRecord& piece : player.role().state<server::Belongings>().where(isWorn))
        server::takeOff(game.server.player(), piece);
    PetInfoData::requestFight(0);
    player.playUntil([] { return UIManager::isShow("ChallengeLose"); });
    game.wait(1);
    game.shot("defeat/verdict");
    EXPECT_TRUE(game.seesText("还没穿上") && game.seesText("召唤兽还没有参战"));
    game.tap("btnOk");

    vigour = 10'000;
    PetInfoData::requestFight(pet);
    game.wait(1);
    game.tap(valueToString("homeTask", kFinale));
    ASSERT_TRUE(game.waitFor("speech", 20));
    game.shot("defeat/again");
    player.playUntil([&] { return player.storyTask() != kFinale; });
}

}  // namespace
}  // namespace vuro
