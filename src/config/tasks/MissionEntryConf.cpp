#include "config/tasks/MissionEntryConf.h"

#include <algorithm>
#include <iterator>

#include "config/Table.h"
#include "config/combat/ExpConf.h"
#include "config/tasks/ChapterConf.h"
#include "core/constants/Missions.h"

namespace vuro {
namespace {

struct Foe {
    int id, picture;
    int followers[2];
};

constexpr Foe kMonk{10006, 11, {10005, 10007}}, kTiger{10011, 12, {10008, 10009}},
    kSnowMaiden{10017, 13, {10013, 10016}}, kFloodDragon{10019, 14, {10014, 10018}}, kBandit{10004, 15, {10005, 10007}},
    kFox{10013, 16, {10008, 10010}}, kAssassin{10016, 17, {10004, 10007}}, kTurtle{10018, 18, {10003, 10014}},
    kHellBeast{10020, 19, {10012, 10015}}, kTree{10009, 20, {10001, 10002}}, kGhost{10012, 21, {10008, 10010}},
    kFlame{10015, 22, {10002, 10009}};

// Two skirmishes and the boss to whom they lead; the boss alone in a hidden mission.
struct Episode {
    Foe foe;
    std::string_view desc, boss, skirmishes[2];
};

// Chapter by chapter, each ending with its hidden mission.
constexpr Episode kEpisodes[] = {
    {kMonk, "下山的路被一伙强人占了，为首的竟是个和尚。", "酒肉和尚", {"初出茅庐", "山道遇劫"}},
    {kTiger, "荒宅里夜夜亮灯，林子深处还有虎啸。", "景阳猛虎", {"荒宅夜灯", "古树成精"}},
    {kSnowMaiden, "六月飞雪封住了山口，风里隐约有人在唱歌。", "雪岭悲歌", {"幽谷狐影", "黑衣来客"}},
    {kFloodDragon, "江心的漩涡终年不散，渔人都绕着走。", "江底恶蛟"},

    {kTree, "贪看山色错过了宿头，桃林里的路越走越不对。", "桃林老妖", {"错过宿头", "桃林迷踪"}},
    {kBandit, "刘太公愁眉不展：山大王今夜要来强娶他的女儿。", "销金帐里", {"太公诉苦", "强下聘礼"}},
    {kFox, "逃走的喽啰躲进了后山，那里住着一窝狐妖。", "狐嫁之夜", {"追入后山", "花下魅影"}},
    {kAssassin, "山寨请来了帮手，要回村报仇。", "寨前对阵", {"喽啰搬兵", "村口设伏"}},
    {kMonk, "破败的瓦罐寺里，假和尚正在大吃大喝。", "火烧瓦罐", {"赤松林", "古寺残钟"}},
    {kSnowMaiden, "桃花落尽的地方，藏着一处终年积雪的山谷。", "桃源深处"},

    {kBandit, "想上梁山，先得过湖边酒店这一关。", "投名状", {"湖边酒店", "响箭传信"}},
    {kTurtle, "八百里水泊，芦苇荡下不知藏着什么。", "水泊老龟", {"芦花荡", "石碣村"}},
    {kAssassin, "船刚靠岸，滩头便射来一阵冷箭。", "断金亭", {"金沙滩", "鸭嘴滩"}},
    {kTiger, "三座雄关依山而立，守关的还养了一头猛虎。", "三关虎啸", {"初闯头关", "再破二关"}},
    {kFloodDragon, "寨主不肯容人，竟放出了镇在泊底的恶蛟。", "蛟起水泊", {"宛子城", "聚义厅"}},
    {kHellBeast, "石碣之下，压着一头不该醒来的凶兽。", "石碣之谜"},

    {kGhost, "东溪村闹鬼，灵官殿里却睡着个来报信的汉子。", "夺塔镇鬼", {"灵官殿", "东溪村"}},
    {kAssassin, "十万贯不义之财即将上路，官府的眼线也到了。", "密探夜访", {"七星聚义", "打探路程"}},
    {kFlame, "赤日炎炎似火烧，连山石都热得成了精。", "赤日炎炎", {"扮作枣商", "松林歇凉"}},
    {kBandit, "一桶酒，一个瓢，押纲的军汉一个个倒下。", "黄泥岗", {"白胜卖酒", "瓢中有计"}},
    {kTurtle, "官兵追到湖边，水下的老龟也被惊动了。", "湖上退敌", {"东窗事发", "飞马报信"}},
    {kFox, "担子里有一口贴着符的箱子，半夜总在响。", "箱中之物"},

    {kBandit, "酒旗上写着三碗不过冈，店里的客人却不怀好意。", "醉打泼皮", {"三碗不过", "店家苦劝"}},
    {kGhost, "山神庙前贴着榜文，丧生虎口的人还在此徘徊。", "为虎作伥", {"树上留字", "山神庙"}},
    {kTree, "红日西沉，乱树林里的枯枝都动了起来。", "乱树林", {"日落西山", "酒力发作"}},
    {kTiger, "一阵狂风过处，跳出一只吊睛白额大虫。", "赤手打虎", {"青石小憩", "哨棒折断"}},
    {kFox, "老虎一死，借它威风的狐妖便坐不住了。", "狐假虎威", {"猎户相迎", "披红挂彩"}},
    {kHellBeast, "虎穴的尽头，有一道通往地底的裂缝。", "虎穴深处"},

    {kTree, "大树十字坡，客人谁敢那里过。", "坡前大树", {"孟州道上", "樵夫指路"}},
    {kAssassin, "酒色发浑，馒头可疑，老板娘笑得太殷勤。", "将计就计", {"黑店迎客", "浑酒一碗"}},
    {kGhost, "入夜之后，后院传来了哭声。", "冤魂索命", {"夜探后院", "地窖灯影"}},
    {kMonk, "留下戒刀的头陀，原来并没有走远。", "头陀夜战", {"戒刀夜鸣", "蜈蚣岭"}},
    {kHellBeast, "多年的怨气聚在一处，终于化成了凶兽。", "破晓之战", {"阴风四起", "百鬼夜行"}},
    {kFloodDragon, "飞云浦的桥下，水黑得像墨。", "飞云浦"},
};

// What there is to win in a chapter, of use at its level: two common things, and a treasure from each boss.
struct Loot {
    SmallList<int, 5> common;
    SmallList<int, 6> treasures;  // that of the hidden mission is the last
};
constexpr Loot kLoot[ChapterConf::maxChap] = {
    {{301, 106}, {0, 106, 3002, 3002}},
    {{301, 302}, {106, 3002, 5100, 106, 3002, 4013}},
    {{90001, 90002}, {106, 3011, 5100, 8000, 3002, 4013}},
    {{90001, 90002}, {8000, 106, 3011, 3002, 5100, 4013}},
    {{90003, 90004}, {5100, 8000, 106, 3011, 3002, 4013}},
    {{90003, 90004}, {5041, 5100, 8000, 106, 3002, 303}},
};
// Materials that name the first bosses as their source.
constexpr SmallList<int, 5> kRelics[] = {
    {1000, 1003, 1006, 1009, 1012}, {1001, 1002, 1007, 1008}, {1004, 1005, 1010, 1011, 1526}};
constexpr int kDivineShard = 609;
constexpr int kFirstStarStone = 611;  // for the gear of a role that has done with the chapters

constexpr SmallList<ItemAmount, 6> lootOf(int chapter, size_t boss, bool elite) {
    const auto& [common, treasures] = kLoot[chapter - 1];
    const bool guardsRelics = chapter == 1 && boss < std::size(kRelics);
    const int each = elite ? 2 : 1;
    SmallList<ItemAmount, 6> loot;
    for (const int item : guardsRelics ? kRelics[boss] : common) loot.push_back({item, each});
    if (treasures[boss] != 0 && !(guardsRelics && elite)) loot.push_back({treasures[boss], each});
    if (elite) loot.push_back({kDivineShard});
    if (elite && chapter == ChapterConf::maxChap) loot.push_back({kFirstStarStone + static_cast<int>(boss)});
    return loot;
}

constexpr MissionRow mission(const ChapterConf::Row& chapter, int id, std::string_view name, std::string_view desc) {
    const int exp = 2000 * chapter.id;
    return {.index = id,
            .name = {chapter.name, "·", name},
            .desc = desc,
            .exp = exp,
            .monExp = exp,
            .money = 300 * chapter.id * (chapter.id + 1)};
}

constexpr MissionRow skirmish(const ChapterConf::Row& chapter, const Episode* episodes, size_t position) {
    const Episode& episode = episodes[position / 3];
    MissionRow row = mission(chapter, chapter.team[position], episode.skirmishes[position % 3], episode.desc);
    const int follower = episode.foe.followers[position % 3];
    row.monsterGroup = {0, follower, 0, episode.foe.followers[0], 0, 0};
    row.firstReward = row.rewards = {{kLoot[chapter.id - 1].common[position % 3]}};
    return row;
}

constexpr MissionRow bossFight(const ChapterConf::Row& chapter, const Episode* episodes, size_t number, int id,
                               int kind) {
    const Episode& episode = episodes[number];
    const bool elite = kind == g_MISSION_TYPE_ELITE_BOSS || kind == g_MISSION_TYPE_ELITE_HIDE;
    const auto [first, second] = episode.foe.followers;
    MissionRow row = mission(chapter, id, RowText(episode.boss, elite ? "(精英)" : ""), episode.desc);
    row.mtype = kind;
    row.shape = episode.foe.picture;
    row.monsterGroup = {0, episode.foe.id, 0, first, 0, second};
    row.firstReward = row.rewards = lootOf(chapter.id, number, elite);
    if (elite) {
        row.monsterGroup[0] = first, row.monsterGroup[2] = second;
        row.energy *= 2, row.exp *= 2, row.monExp *= 2, row.money *= 2;
        row.times = 3;
    }
    return row;
}

constexpr auto kRows = [] {
    std::array<MissionRow, 4 * (std::size(kEpisodes) - ChapterConf::maxChap) + 2 * ChapterConf::maxChap> rows;
    auto next = rows.begin();
    const Episode* episodes = kEpisodes;
    for (const ChapterConf::Row& chapter : ChapterConf::data) {
        const size_t bosses = chapter.elite.size();
        for (size_t i = 0; i < chapter.team.size(); ++i) {
            *next++ = i % 3 == 2 ? bossFight(chapter, episodes, i / 3, chapter.team[i], g_MISSION_TYPE_NORMAL_BOSS)
                                 : skirmish(chapter, episodes, i);
        }
        for (size_t i = 0; i < bosses; ++i)
            *next++ = bossFight(chapter, episodes, i, chapter.elite[i], g_MISSION_TYPE_ELITE_BOSS);
        *next++ = bossFight(chapter, episodes, bosses, chapter.hide[0], g_MISSION_TYPE_NORMAL_HIDE);
        *next++ = bossFight(chapter, episodes, bosses, chapter.hide[1], g_MISSION_TYPE_ELITE_HIDE);
        episodes += bosses + 1;
    }
    return rows;
}();
static_assert(Table::isSorted(kRows, &MissionRow::index));

constexpr int kEnergyALevel = 400;  // that it takes at least

}  // namespace

int64_t MissionRow::expAt(int level) const {
    return std::min<int64_t>(exp, expConf::getPlayerMaxExp(level).value_or(0) * energy / kEnergyALevel);
}

std::span<const MissionRow> MissionEntryConf::data() { return kRows; }

const MissionRow* MissionEntryConf::getDataByIndex(int index) { return Table::find(kRows, index, &MissionRow::index); }

}  // namespace vuro
