// The NPCs of the design table stand on their maps, talk, and offer services.

#include <set>

#include "config/Table.h"
#include "config/activities/ActivityConf.h"
#include "config/items/PricesConf.h"
#include "config/shop/EnergyConf.h"
#include "config/world/BodyIds.h"
#include "config/world/RowText.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "core/constants/Tasks.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Draw.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Generals.h"
#include "server/features/Outings.h"
#include "server/features/Pets.h"
#include "server/features/Questions.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Errands.h"
#include "server/features/baby/Baby.h"
#include "server/features/battle/Fights.h"
#include "server/features/contests/Contests.h"
#include "server/features/events/Events.h"
#include "server/features/guild/Guilds.h"
#include "server/features/items/Gear.h"
#include "server/features/rewards/Claims.h"
#include "server/features/rewards/Rewards.h"
#include "server/features/tasks/Tasks.h"
#include "server/features/team/Rides.h"
#include "server/features/team/Teams.h"
#include "server/features/world/Inhabitants.h"
#include "server/features/world/Pastimes.h"
#include "server/features/world/ServicePrices.h"

namespace vuro::server {

namespace {

constexpr int kTaoistBody = 1000113;  // for an NPC whose portrait is no body
constexpr int kTown = 1001, kWilds = 1002, kCapital = 1003, kCounty = 1013, kMarsh = 1014, kInn = 1101, kDungeon = 2003;
constexpr int kGoldChanged = 10;

constexpr int kShopSign = 1, kStationSign = 3;

struct Greeting {
    int id;
    std::string_view text;
    int sign = 0;  // over his head
};

constexpr Greeting kGreetings[] = {
    {140001,
     "愿者上钩。少侠得了空，不妨四处走走：城东的#red鲁师傅</color>给你留了一间屋子，"
     "莲塘边的#red采莲</color>会照看宝贝，累了就去#red悦来客栈</color>歇脚。"},
    {140002, "贫道云游至此。朝歌虽然繁华，却隐隐有一股妖气。"},
    {140003, "南北杂货，童叟无欺！客官要是缺银两，可以拿元宝来小店兑。", kShopSign},
    {140004, "好钢要用在刀刃上。站远些，当心火星子溅着你。"},
    {140005, "出了这道门就是#red昆仑山</color>，山里有野兽和山贼，天黑前记得回城。"},
    {140006,
     "今年的莲花开得真好，可惜塘水太深，够不着中间那一朵。你要是想要个宝贝，我可以帮你照看，点心、玩具、秘籍和星能卡都"
     "备着。"},
    {140007, "我长大了也要当大侠！我家后院收留了好多灵兽，你要不要带一只走？"},
    {140008, "阿弥陀佛。寺后有座#red八卦迷阵</color>，心有挂碍的，还可去#red心魔幻境</color>走一遭。"},
    {140009, "少侠气色不错，用不着吃药。是药三分毒啊。"},
    {140010, "天官赐福，百无禁忌。少侠若有#red礼包码</color>，也可以在我这里兑换。"},
    {140012, "少侠找我何事？……对了，可曾见到我那孩儿哪吒？听说他又跑到#red昆仑山</color>上闯祸去了。"},
    {140020, "客官里边请！是打尖还是住店？睡上一觉，保你精神百倍。"},
    {140021, "天下大势，分久必合。客官可要听上一段？"},
    {140030, "河对岸的林子去不得，前几日我亲眼看见一棵树睁开了眼睛！"},
    {140031, "嘘——别告诉我爹我在这儿。山里的妖怪还不够我一个人打呢。"},
    {140032, "洞中便是#red诛仙剑阵</color>，四剑悬空，杀气冲天。你可敢一闯？"},
    {140037, "五关的守将个个了得。少侠若是赶时间，自己办成过的差事，也可交给我的家将去办。"},
    {140040, "此阵凶险，量力而行。施主若想回头，贫道可以送你一程。"},
    {140052, "山高路远，少侠想去哪里？我送你一程。", kStationSign},
    {140053, "……你看得见我？有意思。"},
    {140060, "朝歌不是久留之地。车马都备好了，客官要回#red西岐城</color>么？"},
    {140061, "#red地煞星</color>下凡，县里人心惶惶。少侠若是孤身一人，还是先找几个帮手的好。"},
    {140062, "芦苇荡里寒光闪闪，准是#red地煞星</color>的刀。客官可别一个人往里走。"},
    {140070, "商周两军正在对垒。少侠可愿上阵，为自己的阵营立功？"},
    {140071, "生辰纲在应天府装车起运，路上可不太平。少侠是想押镖，还是另有打算？"},
    {140072, "同门之中谁是首席，比过才知道。先领了任务，再来找我开考。"},
    {140073, "战鼓已响，请少侠整队出战！"},
    {140074, "我就是你，你就是我。你当真下得了手？"},
    {140518, "道友请留步！朝歌的#red酒池肉林</color>里藏着妖孽，贫道恰好知道一条暗道。"},
    {140601, "盖房子讲究的是地基。城东给少侠留了一间屋子，家具随你摆。"},
    {140603,
     "老爷出门访友去了，炼妖炉还热着，召唤兽的装备我也打得。留下的那只#red云中鹤</color>，道行够了不妨骑去散散心。"},
    {200117, "帮里的大事小情都归我管。少侠若得闲，不妨为帮派出一份力。"},
    {200118, "不收金银，只认帮贡。帮派等级越高，好东西越多。", kShopSign},
    {200660, "塔前有一盏长明灯。施主带上#red祈福香</color>来找我，便可把它点亮。"},
    {200687, "小生读书读得头昏，正想找人猜个谜。猜中了，必有银两相赠。"},
    {200689, "买定离手！大小各半，童叟无欺。"},
    {200690, "一个人喝闷酒没意思，来来来，划上一拳！"},
};
static_assert(Table::isSorted(kGreetings));

constexpr std::string_view kTales[] = {
    "话说姜子牙在渭水边垂钓，用的是直钩，离水三尺。旁人笑他，他却说：不钓锦鳞，只钓王侯！",
    "话说哪吒七岁那年下海洗澡，混天绫只那么一晃，东海龙宫便摇了三摇！",
    "话说通天教主摆下诛仙阵，四门各悬一口宝剑，非四圣齐至不能破。欲知后事如何，且听下回分解！",
};

Inhabitant inhabitantOf(const NpcRow& row) {
    const int body = row.npcShape >= kBody3DBase ? row.npcShape : kTaoistBody;
    return {npcOid(row.npcId), OBJECT_NPC, row.npcId, row.npcName, body};
}

const NpcRow* findOnMapOf(const Player& player, int64_t oid) {
    const NpcRow* row = oid > npcOid(0) ? NpcInfoConf::getDataById(oid - npcOid(0)) : nullptr;
    return row && row->mapId == player.role.place.mapId ? row : nullptr;
}

struct Visit {
    World& world;
    Player& player;
    const NpcRow& npc;
};

template <int MapId>
void travelTo(const Visit& visit) {
    visit.world.transfer(visit.player, entranceOf(MapId).value_or(kStartPlace));
}

template <int ActivityId>
void runErrand(const Visit& visit) {
    startErrand(visit.player, ActivityId);
}

void leadOut(const Visit& visit) { visit.world.transfer(visit.player, exitOf(visit.npc.mapId)); }

void rest(const Visit& visit) {
    Player& player = visit.player;
    const int missing = EnergyConf::fullAt(player.role.level) - player.role.energy;
    const Claim night{"night", today()};
    if (missing <= 0) return player.notice("你精神饱满，不需要休息");
    if (isClaimed(player.role, night)) return player.notice("今天已经睡足了，明天再来歇脚吧");
    if (payClaim(player, night, {.energy = missing}, Goods::coin(g_COINS_MONEY, kRoomPrice)))
        player.notice("一觉醒来，体力全满");
}

void changeGold(Player& player) {
    const int64_t silver = kGoldChanged * PricesConf::perGold(g_COINS_MONEY);
    if (trade(player, Goods::coin(g_COINS_COIN, kGoldChanged), Goods::coin(g_COINS_MONEY, silver)))
        player.notice(valueToString("获得", silver, "银两"));
}

void tellTale(const Visit& visit) {
    visit.player.script(
        "S31", Value::table({{"1", inhabitantOf(visit.npc).body}, {"2", anyOf(kTales)}, {"3", visit.npc.npcName}}));
}

template <int NpcId>
void showTheWay(const Visit& visit) {
    const NpcRow& npc = *NpcInfoConf::getDataById(NpcId);
    if (npc.mapId != visit.npc.mapId) return visit.player.script("RunToNpc", NpcId);
    visit.player.script("wayToNpc", Value::table({{"npc_id", NpcId}, {"npc_x", npc.mapX}, {"npc_y", npc.mapY}}));
}

template <int TargetType>
void findTeam(const Visit& visit) {
    offerQuickTeam(visit.player, {TargetType, 1});
}

void play(const Visit& visit) { playAgainst(visit.player, visit.npc.npcId); }

template <void (*Service)(Player&)>
void serve(const Visit& visit) {
    Service(visit.player);
}

void showScreen(const Visit& visit, std::string_view key) {
    visit.player.script("s2cShowUiFn", Value::table({{"uikey", key}}));
}

void showLivenessEvent(const Visit& visit) {
    if (visit.player.role.level >= TimedEvents::kFromLevel) return showScreen(visit, "hydhdIndex");
    visit.player.notice(valueToString("等级不足，", TimedEvents::kFromLevel, "级再来吧！"));
}

void showChapters(const Visit& visit) {
    visit.player.script("s2cShowUiFn", Value::table({{"uikey", "MissionUI"}, {"tabIndex", 1}}));
}

struct Service {
    int id;  // of the NPC
    RowText label;
    std::string_view request;
    void (*serve)(const Visit&);
    bool (*endsFor)(const Role&) = nullptr;

    bool isOfferedTo(const Role& role) const { return !endsFor || !endsFor(role); }
};

constexpr Service kServices[] = {
    {140001,
     {"请星将助战七天（", StarGeneralRow{}.unlockNeed7, "元宝）"},
     "c2s_npc_hire_general",
     serve<hireGeneral>,
     isServedByAllGenerals},
    {140001, "西岐任务：驱赶城外的野兽", "c2s_npc_town_errand", runErrand<kTownErrands>,
     hasFinishedStory},  // he then has tasks that pay more
    {140001, "去问道书院应试", "c2s_npc_academy", serve<enterAcademy>},
    {140001, "莲塘在哪里？", "c2s_npc_way_to_pond", showTheWay<140006>},
    {140002, "送我回西岐城", "c2s_npc_go_town", travelTo<kTown>},
    {140003,
     {"", kGoldChanged, "元宝兑换", kGoldChanged* int(PricesConf::perGold(g_COINS_MONEY)), "银两"},
     "c2s_npc_change_gold",
     [](const Visit& visit) { askToSpend(visit.player, kGoldChanged, "兑换银两", changeGold); }},
    {140003, "逛逛商会", "c2s_npc_trading_house", [](const Visit& visit) { showScreen(visit, "SHBuyUI"); }},
    {140003, "曜穹异境：连过三关有奖", "c2s_npc_other_realm", runErrand<kOtherRealm>},
    {140003, "看看限时礼包", "c2s_npc_limited_packs", serve<showLimitedPacks>},
    {140004, "用一块神工石打造装备", "c2s_npc_divine_gear", serve<forgeDivineEquipment>},
    {140004, "分解神工装备", "c2s_npc_resolve", [](const Visit& visit) { showScreen(visit, "ResolveEquipUI"); }},
    {140004, "用碎片拼神工石", "c2s_npc_divine_stone", serve<joinDivineShards>},
    {140004, "帮派技能：提炼矿石", "c2s_npc_melt_ores", serve<meltOres>},
    {140005, "出城去昆仑山", "c2s_npc_go_wilds", travelTo<kWilds>},
    {140005, "惩凶除恶：缉拿凶徒", "c2s_npc_outlaws", runErrand<kOutlawHunt>},
    {140005, "替我给客栈捎封信", "c2s_npc_letter", serve<carryLetter>},
    {140005, "福利在哪里领？", "c2s_npc_way_to_gifts", showTheWay<140010>},
    {140006, "看看我的宝贝", "c2s_npc_visit_baby", serve<visitBaby>},
    {140006, {"宝贝用品一套（", kBabyGoodsPrice, "银两）"}, "c2s_npc_baby_goods", serve<sellBabyGoods>},
    {140006, "在莲塘边垂钓", "c2s_npc_fish", serve<goFishing>},
    {140006, {"撒一篮花瓣（", kPetalPrice, "银两）"}, "c2s_npc_petals", serve<scatterPetals>},
    {140007, {"领养一只召唤兽（", kAdoptionPrice, "银两）"}, "c2s_npc_adopt_pet", serve<adoptPet>},
    {140008, "进入八卦迷阵", "c2s_npc_maze", serve<enterMaze>},
    {140008, "进入心魔幻境", "c2s_npc_enter_trial", serve<enterTrial>},
    {140008, "心魔幻境的规则", "c2s_npc_trial_rules", [](const Visit& visit) { visit.player.script("s2c_xm_readme"); }},
    {140009, "替我炼药", "c2s_npc_brew", serve<haveBrewed>},
    {140009, "帮派技能：用药草炼药", "c2s_npc_brew_herbs", serve<brewHerbs>},
    {140010, "兑换礼包码", "c2s_npc_redeem", [](const Visit& visit) { showScreen(visit, "redeem"); }},
    {140010, "福利一览", "c2s_npc_award_menu", [](const Visit& visit) { showScreen(visit, "AwardUI"); }},
    {140010, "活跃有礼（20级）", "c2s_npc_liveness_event", showLivenessEvent},
    {140010, "月卡元宝", "c2s_npc_card_gold", [](const Visit& visit) { showScreen(visit, "MonthCardAwardUI"); }},
    {140010, "VIP奖励", "c2s_npc_vip_award", [](const Visit& visit) { showScreen(visit, "VipAwardUI"); }},
    {140010, "七天奖励", "c2s_npc_seven_days", [](const Visit& visit) { showScreen(visit, "SevenDaysGiftsUI"); }},
    {140010, "等级礼包", "c2s_npc_level_gifts", [](const Visit& visit) { showScreen(visit, "LevelGiftsUI"); }},
    {140012, "挑战章节关卡", "c2s_npc_chapters", showChapters},
    {140012, "降妖除魔", "c2s_npc_hunt_demon", serve<huntDemon>},
    {140012, "降妖除魔：寻找队友", "c2s_npc_find_team", findTeam<2>},
    {140012, "领取双倍点数", "c2s_npc_double_points", [](const Visit& visit) { showScreen(visit, "DoubleUI"); }},
    {140020, {"住店休息（", kRoomPrice, "银两，每天一次）"}, "c2s_npc_rest", rest},
    {140020, "带我去找见过树妖的樵夫", "c2s_npc_way_to_woodcutter", showTheWay<140030>},
    {140021, "听一段书", "c2s_npc_tale", tellTale},
    {140021, "说说我的上一战", "c2s_npc_last_fight", serve<playLastFight>},
    {140021, "曜穹奇缘：考考我", "c2s_npc_quiz", serve<openPictureQuiz>},
    {140030, "带我回西岐城", "c2s_npc_go_town", travelTo<kTown>},
    {140032, "诛仙剑阵：连破四剑有奖", "c2s_npc_sword_array", runErrand<kSwordArray>},
    {140032, "入阵历练", "c2s_npc_go_dungeon", travelTo<kDungeon>},
    {140037, "斩将曜穹：连胜五将有奖", "c2s_npc_gauntlet", runErrand<kGeneralsGauntlet>},
    {140037, "斩将曜穹：寻找队友", "c2s_npc_find_team", findTeam<3>},
    {140037, "一键扫荡", "c2s_npc_sweep", serve<openSweep>},
    {140040, "诛仙剑阵：连破四剑有奖", "c2s_npc_sword_array", runErrand<kSwordArray>},
    {140040, "送我离开剑阵", "c2s_npc_lead_out", leadOut},
    {140052, "送我去昆仑山", "c2s_npc_go_wilds", travelTo<kWilds>},
    {140052, "送我去朝歌城", "c2s_npc_go_capital", travelTo<kCapital>},
    {140052, "送我去清河县", "c2s_npc_go_county", travelTo<kCounty>},
    {140052, "送我去悦来客栈", "c2s_npc_go_inn", travelTo<kInn>},
    {140052, {"租还双鞍灵龟（", kTwoSeaterPrice, "银两）"}, "c2s_npc_two_seater", serve<hireTwoSeater>},
    {140060, "送我回西岐城", "c2s_npc_go_town", travelTo<kTown>},
    {140061, "送我去清河湿地", "c2s_npc_go_marsh", travelTo<kMarsh>},
    {140061, "送我回西岐城", "c2s_npc_go_town", travelTo<kTown>},
    {140062, "送我去清河县", "c2s_npc_go_county", travelTo<kCounty>},
    {140062, "送我回西岐城", "c2s_npc_go_town", travelTo<kTown>},
    {140070, "参加阵营战", "c2s_npc_camp_war", serve<enterCampWar>},
    {140071, "护送生辰纲", "c2s_npc_convoy", [](const Visit& visit) { showScreen(visit, "npcShowConvoyUI"); }},
    {140072, "领取挑战任务", "c2s_npc_school_tasks", serve<showSchoolChallenge>},
    {140072, "开始挑战", "c2s_npc_school_fight", serve<fightSchoolChallenge>},
    {140072, "三星挑战的排行", "c2s_npc_school_ranking", serve<showSchoolRanking>},
    {140072, "职业挑战的规则", "c2s_npc_school_rules", [](const Visit& visit) { showScreen(visit, "ZYTZ_about"); }},
    {140073, "查看战况", "c2s_npc_camp_war", serve<enterCampWar>},
    {140073, "送我离开战场", "c2s_npc_lead_out", leadOut},
    {140074, "挑战心魔", "c2s_npc_fight_demon", serve<fightInnerDemon>},
    {140518, "酒池肉林：潜入除妖", "c2s_npc_wine_pool", runErrand<kWinePool>},
    {140518, "酒池肉林：寻找队友", "c2s_npc_find_team", findTeam<7>},
    {140601, "回我的房屋布置家具", "c2s_npc_house", serve<enterHouse>},
    {140603, "借骑或交还云中鹤（80级）", "c2s_npc_flying_mount", serve<toggleFlyingMount>},
    {140603, {"锻造一件召唤兽装备（", kPetGearPrice, "银两）"}, "c2s_npc_forge_pet_gear", serve<forgePetEquipment>},
    {200117, "帮派任务：夺回帮派物资", "c2s_npc_guild_errand", serve<startGuildErrand>},
    {200117, "帮派强盗：赶走强盗", "c2s_npc_guild_bandits", runErrand<kGuildBandits>},
    {200117, "帮派闯关", "c2s_npc_guild_gauntlet", serve<enterGauntlet>},
    {200117, "齐心协力", "c2s_npc_guild_coop", serve<startCoop>},
    {200117, "齐心协力排行", "c2s_npc_guild_coop_rank", serve<showCoopRanking>},
    {200117, "送我回西岐城", "c2s_npc_go_town", travelTo<kTown>},
    {200118, "帮派商店", "c2s_npc_guild_shop", serve<openGuildShop>},
    {200660, "点一盏长明灯", "c2s_npc_lamp", serve<lightLamp>},
    {200687, "猜个谜", "c2s_npc_play", play},
    {200689, {"押一把（赢得", kGamePrize, "银两）"}, "c2s_npc_play", play},
    {200690, {"划一拳（赢得", kGamePrize, "银两）"}, "c2s_npc_play", play},
};
static_assert(std::ranges::is_sorted(kServices, {}, &Service::id));

// The story tells how they came to their posts: 杨戬 and 黄飞虎, by the task after which they stand there. For who is
// slower with it than with his levels, they are there when their activity opens.
struct Newcomer {
    int id, task, activity;

    bool hasArrived(const Player& player, int level) const {
        return isPast(player, task) || level >= ActivityConf::getDataById(activity)->level;
    }
};
constexpr Newcomer kNewcomers[] = {{140032, 20128, kSwordArray}, {140037, 17031, kGeneralsGauntlet}};

Value objectRecord(const NpcRow& row) {
    Value record = inhabitantOf(row).objectRecord({row.mapX, row.mapY});
    if (row.nickName != row.npcName) record.set(g_OBJ_PFX, row.nickName);
    if (const Greeting* own = Table::find(kGreetings, row.npcId); own && own->sign) record.set(g_OBJ_FI, own->sign);
    return record;
}

void listNpcs(const Player& player, Value& objects) {
    for (const NpcRow& row : NpcInfoConf::data()) {
        const Newcomer* newcomer = findEntry(kNewcomers, row.npcId, &Newcomer::id);
        if (row.mapId == player.role.place.mapId && (!newcomer || newcomer->hasArrived(player, player.role.level)))
            objects.append(objectRecord(row));
    }
}

void showNewcomers(Player& player, int levelBefore) {
    for (const Newcomer& newcomer : kNewcomers) {
        const NpcRow& row = *NpcInfoConf::getDataById(newcomer.id);
        if (player.watching && row.mapId == player.role.place.mapId && !newcomer.hasArrived(player, levelBefore) &&
            newcomer.hasArrived(player, player.role.level))
            player.send(S2C_ADDOBJECT_ALL, Value::list({objectRecord(row)}));
    }
}

void offerServices(Player& player, const NpcRow& row) {
    Value services = Value::list();
    for (const Service& service : Table::findAll(kServices, row.npcId)) {
        if (service.isOfferedTo(player.role)) services.append(Value::list({service.label.view(), service.request}));
    }
    const Greeting* greeting = Table::find(kGreetings, row.npcId);
    say(player, inhabitantOf(row), greeting ? greeting->text : "少侠有礼了。", std::move(services));
}

void greet(Player& player, int64_t oid) {
    const NpcRow* row = findOnMapOf(player, oid);
    if (row && !talkAboutTasks(player, row->npcId)) offerServices(player, *row);
}

void onTalk(World& world, Player& player, const Value& request) {
    const int64_t oid = request.has("oid") ? request["oid"].toInt64() : npcOid(request["id"].toInt());
    // Who follows a link comes for a service; others are told about their tasks first.
    const NpcRow* visited = request["services"].toInt() == 1 ? findOnMapOf(player, oid) : nullptr;
    if (visited && Table::find(kServices, visited->npcId)) return offerServices(player, *visited);
    if (request["action"].toInt() == g_NPCTALKTOACTION_DEF) world.talkedTo(player, oid);
    if (request["action"].toInt() == g_NPCTALKTOACTION_FIGHT && !refuseWhileFollowing(player))
        world.attacked(player, oid);
}

// Only what the menu that the player was sent last has offered, and only once.
void onService(World& world, std::string_view name, Player& player, const Value& request) {
    const int64_t oid = request["oid"].toInt64();
    if (const NpcRow* npc = player.talksTo == oid ? findOnMapOf(player, oid) : nullptr) {
        for (const Service& service : Table::findAll(kServices, npc->npcId)) {
            if (service.request != name || !service.isOfferedTo(player.role)) continue;
            player.talksTo = 0;
            return service.serve({world, player, *npc});
        }
    }
    player.notice("请先与对方交谈");
}

}  // namespace

void registerNpcs(Server& server) {
    World& world = server.world;
    world.listingObjects.connect([&server](const Player& player, Value& objects) {
        if (server.options.inhabited) listNpcs(player, objects);
    });
    server.levelRose.connect([&server](Player& player, int before) {
        if (server.options.inhabited) showNewcomers(player, before);
    });
    world.talkedTo.connect(greet);
    server.onFrame(C2S_TALKTO, ifFree(std::bind_front(onTalk, std::ref(world))));
    std::set<std::string_view> requests;
    for (const Service& service : kServices) requests.insert(service.request);
    for (const std::string_view request : requests) {
        server.onScript(std::string(request), ifFree(std::bind_front(onService, std::ref(world), request)));
    }
}

}  // namespace vuro::server
