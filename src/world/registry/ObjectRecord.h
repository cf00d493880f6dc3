#pragma once

#include <optional>
#include <string>

#include "base/Value.h"
#include "engine/map/BlockGrid.h"
#include "ui/figure/EquipShapes.h"

namespace vuro {

// Nothing unless both are numbers. Numbers far outside any map are brought near, so that sums of them can't overflow.
std::optional<Cell> readCell(const Value& x, const Value& y);
std::optional<int> readDirection(const Value& value);  // nothing unless it is 0 to 7

// What a character wears.
struct FeatureRecord {
    WeaponLook weapon;
    std::optional<int> wq;          // weapon quality
    std::optional<int64_t> hc, cc;  // dye words of hair and clothes
    int sc = 2;                     // 1 shows the mount, 2 the cloak
    std::optional<int> ck;          // cloak

    static std::optional<FeatureRecord> read(const Value& feature);
};

// Where an object is and where it goes, in an object record or a relayed walk.
struct WalkOrder {
    std::optional<Cell> from, to;
    bool timed = false;
    int64_t endTime = 0;  // of a timed walk, in the server's seconds; 0: none
    bool placed = false;  // with `timed`: it is there at once
};

// How the server describes a player, pet, monster or NPC.
struct ObjectRecord {
    struct MeleeScore {
        int wins = 0, losses = 0;
        int64_t protectTime = 0;
    };

    int64_t oid = 0;  // 0: the record has none
    int type = 0;     // OBJECT_HUMAN …
    int id = 0;       // of the NPC or pet in its table
    int64_t charId = 0, ownerOid = 0;
    int job = 0, level = 0, quality = 0, tx = 0, ty = 0;
    bool noTouch = false;

    WalkOrder walk;
    std::optional<int> dir;  // 0 to 7
    int speed = 100;         // per cent
    bool flying = false;

    int body = 0, hue = 0;
    int shapeBody = 0, shapePos = 0;  // a transformation
    std::optional<FeatureRecord> feature;
    std::optional<int> head, mount, wing;
    int npcMount = 0, npcWing = 0;
    Value driverSeat, passengerSeat;  // on a shared mount
    Value viewPet;

    std::optional<std::string> name, ownerName, guildName;
    int nameType = 0;
    std::optional<int> nameColor, functionImage, fightStat, raceBuff;
    std::optional<bool> teamLeader;
    Value title;
    std::optional<MeleeScore> melee;

    static ObjectRecord read(const Value& record);
};

// Comes once, when the player enters the world.
struct LoginRecord {
    std::optional<int> body, job, level;
    int speed = 100;  // per cent
    std::optional<int64_t> cid, pm, t;
    std::optional<std::string> name;
    std::optional<FeatureRecord> feature;
    bool fly = false;

    static LoginRecord read(const Value& record);
};

}  // namespace vuro
