// What one sees of another player, against what one would see who has just come.
#include "core/constants/NodeTags.h"
#include "features/social/SocialGame.h"
#include "network/NetSend.h"
#include "server/Maps.h"
#include "server/features/Pets.h"
#include "server/features/battle/Fights.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Items.h"
#include "server/features/team/Rides.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"
#include "world/object/Object3D.h"
#include "world/registry/ObjectQueue.h"
#include "world/registry/ServerObjects.h"

namespace vuro {
namespace {

constexpr int kCrane = 201;

class Others : public testing::Test {
protected:
    server::Player& her() { return game.her(); }
    BaseObject* seen() { return ObjectMng::getObject(game.other.oid()); }

    std::string look() {
        game.wait(2);
        BaseObject* const she = seen();
        if (!she || !she->body3D()) return "nobody";
        std::string parts;
        for (int slot = 0; slot < OBJECTBODY_CLOUD; ++slot)
            parts += valueToString(" ", slot, ":", she->body3D()->shownPartId(slot));
        const BaseObject* pet = ObjectMng::getObject(she->mViewPetOid);
        return valueToString(she->mShowName, " level ", she->mLevel, " at ", she->GetPosX(), ",", she->GetPosY(),
                             " parts", parts, " mount ", she->mountId, " speed ", she->m_fSpeed, " flies ",
                             she->m_bFlyObject, " hidden ", she->mHideValue, " scale ", she->mObjectScale, " lift ",
                             std::lround(she->drawOffset().y), " fights ", she->mFightStat, " leads ",
                             she->child(LEADER_TAG) != nullptr, " plays ", she->GetActionId(), " pet ",
                             pet ? pet->m_iBodyId : 0);
    }
    std::string lookAnew() {
        ObjectMng::delSceneObject(game.other.oid());
        ObjectMng::onAddObject(ObjectRecord::read(her().objectRecord()));
        return look();
    }

    void bring(server::Player& player, int mapId) { game.server.world.transfer(player, *server::entranceOf(mapId)); }
    void bringHer(int mapId) { bring(her(), mapId), game.other.send(C2S_CHANGEMAP_OK), game.wait(0.5); }
    void fly(bool up) {
        const server::Cell cell = her().role.place.cell;
        game.other.script("c2s_mount_fly", Value::table({{"fly", up ? 1 : 0}, {"x", cell.x}, {"y", cell.y}}));
    }

    SocialGame game;
};

TEST_F(Others, AreSeenAsTheyAreWhateverHasHappenedSince) {
    const auto worn = game.other.role().state<server::Belongings>().where(
        [](const ItemRecord& item) { return item.pos == g_ITEM_POSITION_WILD && item.grid - 1 == g_EQUIP_WEAPON; });
    ASSERT_EQ(worn.size(), 1u);
    const int64_t pet = server::petsOf(game.other.role()).front().oid;
    const struct {
        const char* name;
        std::function<void()> begin, end;
    } changes[] = {
        {"other looks",
         [&] {
             takeOff(her(), worn.front());
             setMount(her(), kCrane);
             game.other.script("c2s_pet_view", about("oid", pet));
             game.other.script("c2s_team_create");
             grant(her(), {.exp = 50'000'000});
         },
         [&] {
             server::wear(her(), worn.front().oid, g_ITEM_POSITION_WILD);
             setMount(her(), 0);
             game.other.script("c2s_pet_view", about("oid", 0));
             game.other.script("c2s_team_quit");
         }},
        {"a flight", [&] { setMount(her(), kCrane), fly(true); }, [&] { fly(false), setMount(her(), 0); }},
        {"a fight", [&] { server::fightMonsters(her(), {10001}); }, [&] { game.other.send(C2S_QUIT_FIGHT); }},
    };
    const std::pair<const char*, std::function<void(const std::function<void()>&)>> events[] = {
        {"before his eyes", [](const auto& change) { change(); }},
        {"while he was away",
         [&](const auto& change) { bring(game.me(), 1002), game.wait(3), change(), bring(game.me(), 1001); }},
        {"as he arrived",
         [&](const auto& change) {
             bring(game.me(), 1002), game.wait(3), bring(game.me(), 1001);
             EXPECT_TRUE(game.waitUntil([&] { return game.me().watching; }));
             change();
         }},
        {"while she was away", [&](const auto& change) { bringHer(1002), change(), bringHer(1001); }},
        {"before she signed in again",
         [&](const auto& change) { change(), game.other.send(C2S_QUIT), game.wait(1), game.other.enter(); }},
        {"before her link was lost while he fought",
         [&](const auto& change) {
             change();
             server::fightMonsters(game.me(), {10001});
             game.wait(2);
             game.other.disconnect();
             game.other.enter();
             game.wait(1);
             NetSend(C2S_QUIT_FIGHT);
             game.wait(1);
         }},
        {"while his link was lost", [&](const auto& change) { game.server.cut("程远山"), change(), game.wait(10); }},
    };
    for (const auto& [when, happen] : events) {
        for (const auto& change : changes) {
            SCOPED_TRACE(valueToString(change.name, " ", when));
            happen(change.begin);
            const std::string before = look();
            EXPECT_EQ(before, lookAnew());
            change.end();
            game.wait(0.5);
        }
    }
}

}  // namespace
}  // namespace vuro
