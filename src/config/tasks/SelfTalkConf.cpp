#include "config/tasks/SelfTalkConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

struct Row {
    int id;
    std::string_view remarks;
};

constexpr Row kNpcs[] = {
    {140002, "好重的妖气。__天机不可泄露。"},
    {140003, "南北杂货，童叟无欺！__走过路过，不要错过！__今日的账又对不上了。"},
    {140008, "阿弥陀佛。__落叶扫了又落。"},
    {140012, "那逆子又跑到哪里去了？__操练不可一日松懈。"},
    {140603, "老爷怎么还不回来。"},
    {160013, "今日风平浪静，正好出海。__龙王爷可别再发怒了。"},
    {170005, "桃花开了，酒也该熟了。__山外如今是什么年月？"},
    {180009, "关门酉时落锁，过时不候。__站住，路引拿出来！"},
    {190012, "山中一日，世上千年。__这炉丹还差些火候。"},
    {190013, "师兄又在偷懒了。__仙杏还没熟，不许摘！__扫完台阶还要挑水。__我也想下山看看。"},
    {240028, "夜里别往坟地去。__我好像看见了狐火。"},
    {250236, "疼……那个妖道……往西去了……__灵兽，快跑……"},
    {317800, "水……到处都是水……__龙宫得了一页榜文，就兴风作浪！__哪吒那孩子，一个人杀进去了……"},
};
static_assert(Table::isSorted(kNpcs));

constexpr Row kMonsters[] = {
    {101, "哼哧，哼哧。__这片菜地是我的！__谁踩了我的尾巴？"},
    {102, "嗷呜——__今晚的月亮真圆。"},
    {103, "嘶嘶……__别碰我的竹子。"},
    {104, "此山是我开！__留下买路财！__今天还没开张呢。"},
    {105, "大王叫我来巡山。__这刀可真沉。"},
    {106, "酒肉穿肠过。__再来一坛！"},
    {107, "看箭！__哎呀，又射偏了。"},
    {108, "跟我来，前面有路。__风别吹，我怕灭。"},
    {109, "我只是一棵树。__别在我身上刻字！"},
    {110, "要下雨了吗？__进来躲一躲吧。"},
    {111, "三天没吃东西了。__谁说老虎的屁股摸不得？"},
    {112, "我是谁……__家在哪边？"},
    {113, "客官请留步。__尾巴又露出来了。"},
    {114, "泉水不许碰。__咕嘟，咕嘟。"},
    {115, "烧起来吧！__千万别下雨。"},
    {116, "你什么也没看见。__主人的命令不可违。"},
    {117, "好冷啊。__春天不会来了。"},
    {118, "让我再睡五百年。__急什么，慢慢来。"},
    {119, "我本该是龙！__这条江归我管。"},
    {120, "锁链断了。__黄泉路上不寂寞。__吼——"},
};
static_assert(Table::isSorted(kMonsters));

std::string_view remarksOf(const Row* row) { return row ? row->remarks : std::string_view(); }

}  // namespace

std::string_view NpcSelfTalkConf::getMsgById(int64_t npcId) { return remarksOf(Table::find(kNpcs, npcId)); }
std::string_view MonsterSelfTalkConf::getMsgById(int64_t chatterId) {
    return remarksOf(Table::find(kMonsters, chatterId));
}

}  // namespace vuro
