/*
 * Turns the server's records into objects on the map and keeps them up to date. onAddObject takes
 * a record through a fixed order: the body is chosen, the object found or made, its identity
 * copied, then dress, labels and marks, and last facing, speed, pets and walk. setLoginData
 * prepares the own object from the login record and raises m_addMeLogon, which findOrCreate uses
 * up at the next record for the own id. AddMapObject makes statues with the same helpers but takes
 * no part in pets, walks or the own player's data. The helpers pass their results on in the
 * object's fields, so their order matters.
 */
#include "world/registry/ServerObjects.h"

#include <algorithm>

#include "config/combat/PetsConf.h"
#include "config/world/effects/AnimationCsv.h"
#include "core/platform/Analytics.h"
#include "core/state/MyInfo.h"
#include "core/state/ServerClock.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/world/SceneManager.h"
#include "model/player/OwnPlayer.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "world/click/GuidedWalk.h"
#include "world/fly/FlyManager.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/MapManager.h"
#include "world/object/Object3D.h"
#include "world/player/ObjectManager.h"
#include "world/registry/Outfit.h"
#include "world/team/Team.h"
#include "world/walk/OwnWalk.h"
#include "world/walk/ServerWalks.h"

namespace vuro::ObjectMng {

namespace {

constexpr int kAutoShowLevel = 1000, kPetOffset = 7, kStatueFacing = 3;
constexpr int64_t kLatestServerTime = int64_t{1} << 40;

// The pet table goes before the record: with body 500 in the record and a pet row of body 730 for
// its id, the answer is 730. A row whose body is 0 or less, an id without a row and an id of 0
// leave it at 500.
int bodyOf(const ObjectRecord& record) {
    const PetRow* pet = record.id != 0 ? PetsConf::getPetsDataByPetId(record.id) : nullptr;
    return pet && pet->body > 0 ? pet->body : record.body;
}

// Only an NPC whose body has no known kind falls back to mDefNpcBodyId; another type keeps even an
// unknown body. The answer goes into mRealBodyId, while the object itself is still made with the
// body passed in.
int realBodyOf(const ObjectRecord& record, int body) {
    const bool unknown = AnimationCsv::bodyKind(body) == AnimationCsv::BodyKind::Unknown;
    return record.type == OBJECT_NPC && unknown ? mDefNpcBodyId : body;
}

// Can answer null when creation fails, which onAddObject checks. A known object with a 3D body is
// reset and reused, so pointers to it stay good; one without is made through createObject again.
BaseObject* findOrCreate(const ObjectRecord& record, int body) {
    BaseObject* const known = getObject(record.oid);
    if (known) cclogex("object here--------------------------.data.name:", record.name);
    if (isSelfOid(record.oid)) {
        // The exchange clears the flag at the first record for the own id, so one login brings one
        // rebuild. Later records get the known object back as it is, without a reset.
        const bool anew = std::exchange(m_addMeLogon, false);
        return known && !anew ? known : createMeObject(body, record.oid);
    }
    if (!known || !known->body3D()) return createObject(body, record.oid);
    known->resetBaseObject();
    known->mFightStat = 0;  // its marker has gone with the reset
    known->setBodyId(body);
    return known;
}

// Ids, level, job and target cell are overwritten whatever the record holds, while head and
// position stay when it has none. A level of 0 lands here too; for the own object applyToOwnPlayer
// puts the player's level back afterwards.
void identify(BaseObject& object, const ObjectRecord& record, int body) {
    object.mId = record.id;
    object.mCharId = record.charId;
    object.mLevel = record.level;
    object.mJob = record.job;
    object.mTx = record.tx;
    object.mTy = record.ty;
    object.mRealBodyId = realBodyOf(record, body);
    if (record.head) object.hd = *record.head;
    if (record.walk.from) object.SetPos(record.walk.from->x, record.walk.from->y);
}

// A record without a feature counts as an empty one: wq, hc and cc drop to 0, so a reused object
// keeps nothing of its former look. mRealBodyId must be set before, and wq before holdWeapon,
// because the glow is found from both. pmClothes is left for the later call of wearHairAndClothes.
void arm(BaseObject& object, const std::optional<FeatureRecord>& feature, int body, std::optional<int> type) {
    const FeatureRecord look = feature.value_or(FeatureRecord{});
    object.wq = look.wq.value_or(0);
    object.hc = look.hc.value_or(0);
    object.cc = look.cc.value_or(0);
    object.pmClothes = dyeStage(object.cc);
    Outfit::holdWeapon(object, GetEquipWeaponShape(body, feature ? std::optional(look.weapon) : std::nullopt, type));
}

void label(BaseObject& object, const ObjectRecord& record) {
    ObjectDecorations& labels = object.decorations();
    if (record.ownerName) labels.setObjOwnerName(*record.ownerName);
    if (record.functionImage) object.mFunId = *record.functionImage;
    // Passed on even when absent, unlike the owner's name, while mFunId then keeps its former
    // value.
    labels.setFunctionImg(record.functionImage);
    if (record.name) {
        std::optional<Color> color;
        if (record.nameType == g_OBJECT_NPC_TYPE_MINGLEI) color = ObjectDecorations::kHostileNameColor;
        // Tested after the hostile colour so that the own player's colour replaces it.
        if (object.isOwnPlayer()) color = ObjectDecorations::kPlayerNameColor;
        // A name of the CAIJI type gets no label unless a colour was chosen above; mShowName takes
        // it either way.
        if (record.nameType != g_OBJECT_NPC_TYPE_CAIJI || color) labels.setObjName(*record.name, color);
        object.mShowName = *record.name;
    }
    // Comes after setObjName so that a colour sent by the server has the last word over the one
    // chosen here.
    if (record.nameColor) labels.setNameColor(*record.nameColor);
}

// A field the record lacks leaves its mark untouched. Taking a mark away needs a value: a race
// buff that maps to 0 or less removes the player status, and a teamLeader of false removes the
// leader's mark.
void showMarks(BaseObject& object, const ObjectRecord& record) {
    ObjectDecorations& marks = object.decorations();
    if (record.type == OBJECT_NPC) {
        if (record.guildName) marks.setFacName(record.guildName);
        marks.setObjNameOffset(record.id);
    }
    if (record.fightStat) ObjectManager::showFightState(object, *record.fightStat);
    if (const auto title = TitleRecord::read(record.title)) marks.setTitleInfo(title);
    if (record.teamLeader) Outfit::showLeaderMark(object, *record.teamLeader);
    if (record.raceBuff) {
        const int status = g_XIAO_ZHU_SAI_PAO_BUFF_DATA(*record.raceBuff);
        status > 0 ? marks.showPlayerStatus(status) : marks.removePlayerStatus();
    }
    if (record.melee) marks.setKuaFuDaLuanDouInfo(record.melee->wins, record.melee->losses, record.melee->protectTime);
}

// For an object with neither seat this only gets it off a shared mount. One with a seat loses its
// own mount, and a driver also has his passenger's mount set again from the passenger's mountId. A
// passenger who isn't on the map is passed over.
void takeSharedSeat(BaseObject& object) {
    ObjectRiding& riding = object.riding();
    if (!riding.asDriver && !riding.asPassenger) return MultiRiderMng::downMultiMount(object);
    riding.SetMount(0);
    BaseObject* const passenger = riding.asDriver ? getRealIdObject(riding.asDriver->otherOid) : nullptr;
    if (passenger) passenger->riding().SetMount(passenger->mountId);
}

// npcMount is set after the ordinary mount and so wins when a record has both; npcWing counts only
// together with it. The shared seat is looked at only when the record names no mount at all: a
// mount of 0 is a dismount and skips it.
void mount(BaseObject& object, const ObjectRecord& record) {
    ObjectRiding& riding = object.riding();
    if (record.wing) riding.SetWing(*record.wing);
    if (record.mount) Outfit::ride(object, *record.mount);
    if (record.npcMount > 0) {
        riding.SetMount(record.npcMount);
        if (record.npcWing > 0) riding.SetWing(record.npcWing);
    }
    if (!record.mount && record.npcMount <= 0) takeSharedSeat(object);
}

// None would undo the clothes' dye.
void recolour(BaseObject& object, int hue) {
    // So hue 0 on an object with mDress 8201 does nothing, while hue 0 with mDress 0 is passed on.
    // A hue other than 0 goes through in both cases.
    if (hue != 0 || object.mDress == 0) object.switchObjectColor(hue);
}

// The order carries data: shapeBody and shapePos are filled before ChangeShape, and arm sets hc,
// cc and pmClothes before wearHairAndClothes uses them. The hue comes last, over the finished
// clothes. The weapon's shape is looked up by the record's body, hair and clothes by the converted
// one.
void dress(BaseObject& object, const ObjectRecord& record, int body) {
    ObjectRiding& riding = object.riding();
    riding.shapeBody = record.shapeBody;
    riding.shapePos = record.shapePos;
    riding.ChangeShape();
    MultiRiderMng::setObjectOnMultiMount(object, record.driverSeat, record.passengerSeat);
    arm(object, record.feature, record.body, record.type);
    const FeatureRecord look = record.feature.value_or(FeatureRecord{});
    object.sc = look.sc;
    object.ck = look.ck.value_or(0);
    riding.SetCloak(object.ck);
    mount(object, record);
    Outfit::wearHairAndClothes(object, body, object.pmClothes);
    recolour(object, record.hue);
}

void showMapSky(bool show) { FlyManager::showMapSky(show, true); }

void limitPathsInMaze(BaseObject& me) {
    const auto& map = MapManager::mapInfo;
    if (map && map->mg == 1) me.setPathMaxDeep(map->mgmaxdeep);
}

// Fills the player model from the object, so identify must have run. Names that are absent and
// ids, jobs or levels that aren't positive leave the model alone. The level is then read back: a
// record with level 0 for a player of level 57 leaves 57 in me.mLevel.
void applyToOwnPlayer(BaseObject& me, const ObjectRecord& record) {
    OwnPlayer& player = OwnPlayer::getInstance();
    if (record.walk.from) MapManager::setCurrMapPos(record.walk.from->x, record.walk.from->y);
    if (record.name) player.setRoleName(*record.name);
    if (me.mCharId > 0) player.setCharId(me.mCharId);
    if (me.mJob > 0) player.setJob(me.mJob);
    player.setRoleHead(me.mRealBodyId, record.head.value_or(player.head()));
    if (record.level > 0) player.setLevel(record.level);
    me.mLevel = player.getSelfLevel();
    // Holds for an explicit true only; an absent value compares unequal, and false doesn't put the
    // lock back.
    if (record.teamLeader == true) SceneManager::getInstance().m_ulNotControlMove = 0;
    showMapSky(record.flying);
    limitPathsInMaze(me);
    me.CheckShadow();
    me.PreLoadResource(EAction_RUN);
}

// The own id is tested first, then the own player as owner, so a pet of his is OBJECT_SUMMONER_ME
// whatever type the record gives.
int serverTypeOf(const ObjectRecord& record) {
    if (isSelfOid(record.oid)) return OBJECT_ACTOR;
    if (isSelfOid(record.ownerOid)) return OBJECT_SUMMONER_ME;
    return record.type == OBJECT_ACTOR ? OBJECT_HUMAN : record.type;  // the camera is the own player's alone
}

// False means there is no owner here to follow, and onAddObject then lets the object walk by its
// record. On success the pet is moved to a valid cell by the owner before it follows him. mPetOid
// holds one id, so of several pets the last to join stays in it.
bool joinOwner(BaseObject& pet) {
    BaseObject* const owner = getRealIdObject(pet.mOwnerOid);
    if (!owner || owner == &pet) return false;
    owner->mPetOid = pet.m_ullOid;
    const Cell cell = getValidPos(owner);
    pet.SetPos(cell.x, cell.y);
    owner->AddFollower(&pet, kPetOffset);
    sendPetPos(pet);
    return true;
}

// A pet may have come before its owner, or have outlived his former object.
void collectPets(const BaseObject& owner) {
    for (const auto& pet : allObjects()) {
        // A pet that already has a leader is passed over, so it is neither moved nor added as a
        // follower twice.
        if (pet->netObject && pet->mOwnerOid == owner.m_ullOid && !pet->leader()) joinOwner(*pet);
    }
}

// A timed walk is tried first and ends the matter if it is taken. Otherwise a target equal to the
// start, or with x of 0 or less, counts as standing still: from (10,12) to (10,12) nothing
// happens. A target without a start is walked to from where the object stands.
void resumeWalk(BaseObject& object, const WalkOrder& walk) {
    if (checkObjectTimeWalkto(&object, walk)) return;
    if (walk.to && walk.to != walk.from && walk.to->x > 0)
        ObjectMoveTo(&object, walk.to->x, walk.to->y, 0, false, kWalkByServer);
}

void reportLogin() {
    if (startup().g_TalkingDataGAOpen) {
        gameInterfaceCall0("TDGAAccount.setAccount", {MyInfo.username});
        gameInterfaceCall0("TDGAAccount.setGameServer", {valueToString("服务器id:", MyInfo.serverid)});
    }
    if (startup().g_TalkingDataCPAOpen) Func::TalkingCpaLogin(Func::TalkingCpaGetDefUserId());
}

// Reads the object rather than the record, so setLoginData must fill it first; an id, job or body
// missing from the record then shows the value the object already had. The level alone is taken
// from the record, and only when present.
void showLoginOnScreens(const BaseObject& me, const LoginRecord& record) {
    OwnPlayer& player = OwnPlayer::getInstance();
    homeSignals.visibilityWanted(true);
    player.setCharId(me.mCharId);
    player.setJob(me.mJob);
    player.setRoleName(me.mShowName);
    player.setRoleHead(me.mRealBodyId, player.head());
    if (record.level) player.setLevel(*record.level);
    MapManager::setCurrMapPos(me.GetPosX(), me.GetPosY());
}

}  // namespace

void onAddObject(const ObjectRecord& record) {
    if (record.oid <= 0) return cclog("addObject error ,oid = nil");
    if (!canAddObject(record.oid, record.type)) return;
    const int body = BodyClips::convert3DBody(bodyOf(record));
    BaseObject* const found = findOrCreate(record, body);
    if (!found) return;
    BaseObject& object = *found;
    const bool own = isSelfOid(record.oid);

    // Comes before dress, which needs mRealBodyId for the weapon's glow, and before
    // applyToOwnPlayer, which reads the ids and the job.
    identify(object, record, body);
    object.netObject = object.mLightCanEffect = true;
    object.mRealOid = record.oid;
    object.mOwnerOid = record.ownerOid;
    object.decorations().m_iQuality = object.mQuality = record.quality;
    object.m_iAutoShowLevel = own || record.type == OBJECT_NPC ? 0 : kAutoShowLevel;
    object.setObjectServerType(serverTypeOf(record), record.noTouch);
    checkAddObject(record.oid);

    dress(object, record, body);
    label(object, record);
    showMarks(object, record);
    if (own) applyToOwnPlayer(object, record);
    object.riding().setObjectFly(record.flying);
    if (Object3D* model = object.body3D()) model->checkMapPointLight();
    if (UIManager::isShow("JHMarrying")) object.riding().MarryHide(true);

    // The walk comes after facing and speed: it turns the object its own way, and a timed one is measured by the speed.
    if (record.dir) object.setFaceDir(*record.dir);
    Outfit::setSpeed(object, record.speed);
    if (record.viewPet.isTable()) object.riding().addPet(ViewPetRecord::read(record.viewPet));
    collectPets(object);
    // A pet that joins its owner has been placed beside him, so the walk in its record is dropped.
    if (!joinOwner(object)) resumeWalk(object, record.walk);
    if (record.type == OBJECT_HUMAN) Team::getInstance().checkFollowObject(record.oid);
    if (record.type == OBJECT_NPC) StoryTaskData::AutoTalkToNpc(record.id);
}

// Null when the body can't be made. No id is passed to createObject, and the place comes from the
// start of the record's walk, through identify. The body is used as bodyOf gives it, without the
// conversion onAddObject makes.
BaseObject* AddMapObject(const ObjectRecord& record, std::optional<int> serverType) {
    const int body = bodyOf(record);
    BaseObject* const statue = createObject(body);
    if (!statue) return nullptr;
    statue->m_bMapObj = true;
    identify(*statue, record, body);
    arm(*statue, record.feature, record.body, record.type);
    statue->setObjectServerType(serverType.value_or(record.type), record.noTouch);
    label(*statue, record);
    Outfit::wearHairAndClothes(*statue, body, statue->pmClothes);
    // The record's dir only decides whether the statue is turned at all: a dir of 6 still gives
    // kStatueFacing, 3.
    if (record.dir) statue->setFaceDir(kStatueFacing);
    recolour(*statue, record.hue);
    statue->riding().updateSpeed();
    return statue;
}

// The own object is reused if it exists, else made, which needs a positive own id and a body in
// the record. Failing both, the login has been reported but nothing else is changed. Fields the
// record lacks keep the object's values.
void setLoginData(const LoginRecord& record) {
    reportLogin();
    BaseObject* me = getSelfObject();
    if (!me && m_selfOid > 0 && record.body) me = createMeObject(BodyClips::convert3DBody(*record.body), m_selfOid);
    if (!me) return cclog("create me object error,ObjectMng.m_selfOid========nil or == 0");

    me->mRealBodyId = record.body.value_or(me->mRealBodyId);
    me->mRealOid = m_selfOid;
    me->mCharId = record.cid.value_or(me->mCharId);
    me->mJob = record.job.value_or(me->mJob);
    me->mLevel = record.level.value_or(me->mLevel);
    ObjectManager::mPm = Value(record.pm).toInt();
    if (const auto& map = MapManager::mapInfo) me->SetPos(map->x, map->y);
    me->setObjectServerType(OBJECT_ACTOR);
    if (record.name) me->decorations().setObjName(*record.name, ObjectDecorations::kPlayerNameColor);
    if (record.t) updateCurrTime(*record.t);
    showLoginOnScreens(*me, record);

    // mRealBodyId was settled above; the weapon, its glow, the hair and the clothes all depend on
    // it.
    arm(*me, record.feature, me->mRealBodyId, std::nullopt);
    Outfit::wearHairAndClothes(*me, me->mRealBodyId, me->pmClothes);
    showMapSky(record.fly);
    me->riding().setObjectFly(record.fly, true);
    Outfit::setSpeed(*me, record.speed);
    limitPathsInMaze(*me);
    me->PreLoadResource(EAction_RUN);
    m_addMeLogon = true;
    Team::getInstance().checkFollowObject(m_selfOid);
}

// Stores the distance to the server's clock, not the time: server 1000050 against a local
// 1000000.7 gives 50, since the fraction is cut off. The clamp to 0 and 2^40 comes before the
// subtraction, which therefore can't overflow on an extreme value.
void updateCurrTime(int64_t serverSeconds) {
    serverClock().g_SER_SUB_TIME =
        std::clamp<int64_t>(serverSeconds, 0, kLatestServerTime) - static_cast<int64_t>(Clock::wall());
}

}  // namespace vuro::ObjectMng
