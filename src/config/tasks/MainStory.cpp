// The rows of the main story, in the order in which it is played.

#include "config/Table.h"
#include "config/tasks/StoryTaskConf.h"
#include "config/tasks/TaskNpcConf.h"

namespace vuro {
namespace {

using Row = StoryTaskRow;
using Rewards = decltype(Row::rewards);

constexpr int kGuideFairy = 140052, kChancellor = 140001;
constexpr Rewards kFirstWeapons = {{1, 101100}, {2, 102100}, {3, 103100}, {4, 104100}, {5, 105100}, {7, 107100}};

// A task that is done at an NPC of its own.
constexpr Row visit(Row row) {
    row.firstNpcId = TaskNpcConf::idFor(row.taskId);
    return row;
}

constexpr Row talk(Row row) {
    row.taskTalkid = row.taskId;
    return visit(row);
}

constexpr Row firstSteps(Row row) {
    row.firstNpcId = kGuideFairy;
    row.taskTalkid = row.taskId;
    return row;
}

constexpr Row onKunlun(Row row, int npcId, int talkId) {
    row.firstNpcId = npcId;
    row.taskTalkid = talkId;
    row.exp = 231;
    row.money = talkId > 0 ? 312 : 187;
    row.petexp = talkId > 0 ? 200 : 120;
    return row;
}

// The tutorial shows how it is done.
constexpr Row lesson(Row row, std::string_view action) {
    row.action = action;
    row.skipAutoTask = Row::kNeverDriven;
    return row;
}

constexpr Row counted(Row row, std::string_view schedule, std::string_view action = {}) {
    row.schedule = schedule;
    row.action = action;
    return row;
}

constexpr Row orderedBy(int npcId, std::string_view order, Row row) {
    row.acceptNpcId = npcId;
    row.acceptTalk = order;
    return row;
}

constexpr Row delivery(Row row, std::string_view action) {
    row.lastNpcId = TaskNpcConf::idFor(row.taskId);
    row.action = action;
    return row;
}

constexpr Row closingWindows(Row row) {
    row.closeAllUI = 1;
    return row;
}

constexpr Row endingWith(Row row, std::string_view lastWords) {
    row.finishTalk = lastWords;
    return row;
}

constexpr Row giving(Row row, Rewards rewards) {
    row.rewards = rewards;
    return row;
}

// clang-format off
constexpr Row kTold[] = {
    firstSteps({20130, "[剧情]仙子相召", "与#yellow引路仙子#white交谈", "昆仑山上黑云压顶，引路仙子正在找你。"}),
    visit({2001, "[剧情]昆仑惊变", "拦住#yellow黑衣女子", "毁榜的人还没走远，快追上去。"}),
    onKunlun({2002, "[剧情]大难不死", "询问#yellow引路仙子", "你被一掌打落山崖，醒来时仙子守在身旁。"}, 250235, 1580),
    onKunlun({2003, "[剧情]救醒道童", "扶起#yellow小道童", "守山的道童昏倒在路边，去扶他一把。"}, 250236, 0),
    giving(onKunlun({2004, "[剧情]仙子赠兵", "去见#yellow引路仙子", "一个妖道趁乱上山，对灵兽下了毒手。"}, 250531, 2101), kFirstWeapons),
    giving(lesson({2005, "[剧情]利器在手", "穿戴#yellow武器", "把仙子送的武器拿在手里。它就在背包中。"}, "guide_QuickUseUI"), {{0, 100100}}),
    giving(talk({2006, "[剧情]山中问路", "请教#yellow采药老人", "老人常年在山里采药，或许见过妖道的去向。"}), {{0, 301, 5}}),
    talk({2008, "[剧情]初试身手", "制服#yellow狂暴的灵兽", "灵兽中了妖道的药，先把它们制服。"}),
    talk({2009, "[剧情]结伴同行", "与#yellow引路仙子#white交谈", "仙子驱散了灵兽身上的妖气。"}),
    lesson({2011, "[剧情]并肩作战", "让#yellow召唤兽#white参战", "打开召唤兽界面，让新伙伴参战。"}, "guide_reset"),
    talk({16010, "[剧情]妖道的爪牙", "打败#yellow灯笼怪", "妖道留下爪牙断后。试试召唤兽的本事。"}),
    talk({17509, "[剧情]仙子传功", "向#yellow引路仙子#white求教", "妖道法力不弱，得先恢复几分修为。"}),
    giving(lesson({2019, "[剧情]温故知新", "把一个#yellow技能#white升到2级", "打开技能界面，用技能点提升技能。"}, "guide_reset"), {{0, 100501}}),
    visit({17508, "[剧情]妖道休走", "挑战#yellow妖道", "妖道就在眼前。准备好了就向他挑战。"}),
    talk({20101, "[剧情]临潼关前", "与#yellow引路仙子#white商议", "妖道败走临潼关，你们一路追到关前。"}),
    talk({20104, "[剧情]闯关", "击退#yellow商兵校尉", "武成王黄飞虎反出朝歌，张凤急着拿他请功，留下校尉封路。"}),
    talk({20107, "[剧情]古道追兵", "拦下#yellow商军追兵", "黄颜和杨戬救下了黄飞虎，追兵却越来越多。"}),
    talk({17407, "[剧情]将门之女", "与#yellow黄颜#white交谈", "关外的百姓被妖道变成了野兽。"}),
    talk({20119, "[剧情]夜闯雄关", "与#yellow引路仙子#white会合", "张凤挨了一顿打，答应明日开关。"}),
    talk({20124, "[剧情]调虎离山", "安慰#yellow黄颜", "杨戬一夜未归，关门却敞开着。"}),
    talk({17423, "[剧情]关下重围", "打败#yellow伏兵头目", "黑衣女子现身，伏兵四起。"}),
    talk({17425, "[剧情]血染临潼", "打败#yellow黑衣刺客", "杨戬救走了重伤的黄颜，又缠住黑衣女子。刺客却扑向残页。"}),
    giving(talk({20127, "[剧情]三生石上", "安慰#yellow杨戬", "黄颜的魂魄睡进了三生石，神榜重圆才能醒来。"}), {{0, 100302}}),
    giving(talk({20128, "[剧情]二郎真君", "与#yellow杨戬#white结盟", "杨戬决意与你一同寻找残页。"}), {{0, 500}}),
    talk({17031, "[剧情]回到西岐", "与#yellow引路仙子#white交谈", "别过三生石，你回到西岐城。"}),
    talk({17033, "[剧情]白衣姑娘", "安顿#yellow小白", "你把路上遇见的孤女小白带回了西岐。"}),
    orderedBy(kChancellor, "想去接#red西伯侯</color>？羑里路远，先办六件差事给老夫瞧瞧。头一件：军中伤药不多了，去问问#red孙郎中</color>，新药几时能配好。",
              counted({17521, "[剧情]丞相的考验", "完成#yellow姜子牙#white的差事", "谁去羑里接西伯侯回家？姜子牙先用六件差事考你。"}, "n/6")),
    talk({17111, "[剧情]羑里接侯", "拜见#yellow姬昌", "朝歌城外，羑里的院门开了。小白带路，杨戬同行，这就接西伯侯回家。"}),
    talk({17112, "[剧情]笑里藏刀", "击退#yellow黑衣刺客", "小白把西伯侯引进了陷阱。你拼死逃回西岐，刺客也追来了。"}),
    talk({17118, "[剧情]亡羊补牢", "与#yellow杨戬#white商议", "你折回朝歌，在摘星楼下追上了小白。她抬起手，却没有打下来。"}),
    counted({17604, "[剧情]回家的路", "在#yellow西岐山#white巡逻", "伯邑考要去朝歌赎父亲，托你把侯爷回家的山路巡一遍。"}, "n/3", "round"),
    talk({17613, "[剧情]再入朝歌", "密会#yellow比干", "三天了，伯邑考音讯全无。你乔装潜入朝歌，去见亚相。"}),
    talk({17618, "[剧情]长街突围", "打败#yellow禁军统领", "神秘人替你解了围，禁军统领却起了疑心。"}),
    talk({17621, "[剧情]侯爷化鹿", "询问#yellow比干", "你来迟一步，黑衣女子把姬昌变成了一头白鹿。"}),
    talk({17632, "[剧情]白鹿还乡", "与#yellow引路仙子#white交谈", "仙子在西岐山解了妖术，又赶回朝歌接应你。"}),
    talk({17634, "[剧情]护驾", "击退#yellow商军追兵", "追兵上了西岐山。这条路，你答应过伯邑考要守住。"}),
    giving(talk({17636, "[剧情]西伯侯", "拜见#yellow姬昌", "姬昌脱险，要当面向你道谢。"}), {{0, 503}}),
    closingWindows(lesson({20075, "[剧情]更上层楼", "把一个#yellow技能#white升到4级", "动身之前，把攒下的技能点都用上。"}, "guide_reset")),
    talk({17711, "[剧情]桃源灰狼", "与#yellow阿灰#white交谈", "小白也到了桃源。那头会说话的狼躲在树后。"}),
    talk({17718, "[剧情]此地无银", "警告#yellow阿灰", "残页就在阿灰身上，小白已经知道了。"}),
    talk({17724, "[剧情]桃林伏杀", "打败#yellow刺客首领", "小白往村东去了，刺客首领却留下来拦你的路。"}),
    talk({17725, "[剧情]春日飞雪", "向#yellow禁军统领#white夺取解药", "你挣开了雪咒，村民却还冻着。日落之前必须拿到解药。"}),
    talk({17726, "[剧情]雪化桃源", "把解药交给#yellow准提道人", "禁军统领一败，雪咒便松了。村民还冷得发抖，趁日头没落，快把解药送去。"}),
    giving(delivery({17800, "[剧情]东海来客", "把#yellow回春散#white交给#yellow受伤的渔夫", "第二页到手了。一个渔夫从东海逃来，伤得不轻，商会有回春散卖。"}, "ui_SHBuyItem_301_CommitTaskItemUI_301_0"), {{0, 100004}, {0, 2194}}),
    talk({17801, "[剧情]渔夫的话", "听#yellow渔夫#white说东海的事", "渔夫服了药，缓过一口气，拉住了你的袖子。"}),
    talk({17821, "[剧情]哪吒闹海", "打败#yellow龙宫追兵", "渔夫说龙宫得了残页，兴风作浪。哪吒已经杀了进去。"}),
    talk({17825, "[剧情]水淹陈塘", "与#yellow哪吒#white交谈", "敖丙败了，四海龙王却围住了陈塘关。"}),
    talk({17833, "[剧情]火炼琵琶", "截住#yellow琵琶精", "琵琶精留下替身想溜，被你堵个正着。"}),
    talk({17834, "[剧情]四海龙王", "带琵琶精去见#yellow敖广", "浪头悬在陈塘关的城墙上，四海龙王只等时辰一到。"}),
    giving(talk({17899, "[剧情]三太子", "与#yellow哪吒#white结盟", "陈塘关的水退了。"}), {{0, 506}}),
    talk({17900, "[剧情]幕后之人", "请教#yellow姜子牙", "琵琶精口中的姐姐，究竟是谁？"}),
    talk({17914, "[剧情]终南仙杏", "打败#yellow妖道", "当年没抢到仙杏的，原来是他。妖道又来拦路了。"}),
    talk({17920, "[剧情]风雷双翅", "打败#yellow千年树妖", "小白当年败走时留下一只树妖，把玄龟压在了树根下。"}),
    giving(talk({17930, "[剧情]雷震子", "与#yellow雷震子#white交谈", "云海之上，雷震子收起双翅等着你。"}), {{0, 508}}),
    talk({18000, "[剧情]轩辕坟", "与#yellow比干#white会合", "比干查到了狐妖的巢穴，约你在坟前相见。"}),
    talk({20061, "[剧情]石虎守孤", "询问#yellow迷路的孩子", "一头石虎把你引到了一个变成狐狸的孩子身边。"}),
    talk({18008, "[剧情]真假难辨", "揭穿#yellow假雷震子", "狐妖变作同伴的模样，混进了队伍。"}),
    giving(talk({18012, "[剧情]坟中伏兵", "驱散#yellow守坟怨灵", "怨灵从四面涌来，扑向比干。"}), {{0, 605}}),
    closingWindows(counted({18022, "[剧情]七窍玲珑", "打开#yellow背包#white找药", "比干孤身进了宫。快看看囊中有没有救命的药！"}, "", "commit_ui_BackpackUI")),
    talk({18028, "[剧情]黑衣之下", "打败#yellow妲己的化身", "小白就是黑衣女子，妲己一直借她的手行凶。先打退拦路的化身。"}),
    giving(talk({18049, "[剧情]太公授命", "去见#yellow姜子牙", "妲己的化身散了，落下一页封神榜。姜子牙赶到了轩辕坟。"}), {{0, 505}}),
    talk({18100, "[剧情]兵发佳梦关", "与#yellow杨戬#white点兵", "众人都已到齐，只等你一句话。"}),
    talk({18107, "[剧情]魔家四将", "打败#yellow魔礼青", "一阵黑风把你卷到关外，魔礼青追了上来。"}),
    talk({18111, "[剧情]金鳌旧事", "听#yellow通天教主#white说往事", "你被吹到山后，一位道人说起了十年前的事。"}),
    talk({18122, "[剧情]最后一页", "打败#yellow魔礼寿", "魔礼寿守着最后一页残页，不肯相信你的话。"}),
    giving(endingWith(talk({18126, "[剧情]封神榜圆", "把残页交给#yellow太乙真人", "魔礼寿抹着泪交出残页，又塞来半块饼：“路上吃。”太乙真人在东海等你。"}), "少侠，你看北边。昆仑山上的黑云，散了。"), {{0, 507}, {0, 108000}}),
};
// clang-format on

constexpr auto kRows = Table::make<std::size(kTold)>([](int place) {
    Row row = kTold[place];
    row.talkAutoSelect = "剧情";
    if (row.money == 0) row.money = 200 + 50 * place;
    for (int next = place + 1; next <= place + 2 && next < std::ssize(kTold); ++next)
        row.nextTaskId.push_back(kTold[next].taskId);
    return row;
});

}  // namespace

std::span<const StoryTaskRow> StoryTaskConf::mainStory() { return kRows; }

}  // namespace vuro
