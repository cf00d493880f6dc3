/*
 * Supplies the pieces for random names: family names as listed, and given names built by pairing
 * characters from fixed strings. Each list is built once, at the first call of its getData, and
 * kept for the rest of the run, so the spans and views handed out stay valid. The lookups by
 * position go through the same lists.
 */
#include "config/names/NameConf.h"

#include <vector>

namespace vuro {
namespace {

// The strings are cut by bytes, so each character in them must take exactly three in UTF-8. A
// single ASCII letter would shift all later cuts into the middle of characters.
constexpr size_t kCharacterBytes = 3;

// Four names stand twice and are drawn twice as often.
constexpr std::string_view kFamilyNames[] = {
    "李", "王", "张", "刘", "欧阳", "陈", "杨", "赵", "黄",  "司马", "周", "吴", "徐", "孙", "上官",
    "胡", "朱", "高", "林", "诸葛", "何", "郭", "马", "罗",  "东方", "梁", "宋", "郑", "谢", "独孤",
    "韩", "唐", "冯", "于", "慕容", "董", "萧", "程", "曹",  "南宫", "袁", "邓", "许", "傅", "皇甫",
    "沈", "曾", "彭", "吕", "公孙", "苏", "卢", "蒋", "蔡",  "令狐", "贾", "丁", "魏", "薛", "宇文",
    "叶", "阎", "余", "潘", "长孙", "杜", "戴", "夏", "钟",  "轩辕", "汪", "田", "任", "姜", "尉迟",
    "范", "方", "石", "姚", "夏侯", "谭", "廖", "邹", "熊",  "戴",   "金", "陆", "张", "郝", "端木",
    "孔", "白", "崔", "康", "西门", "蒋", "赵", "毛", "呼延"};

// The first kBoyEndings characters also make a good end of a name.
constexpr std::string_view kBoyCharacters =
    "云风山川海天宇轩辰阳明华文武德仁义礼智信忠勇杰豪雄英俊伟毅刚强峰岳林松柏"
    "涛波浩然远达成安平康宁泰和昌盛兴荣飞翔鹏龙虎麟鸿鹤羽霄星光辉耀晨曦旭昊晖"
    "锋剑岩石泽渊清澜江河舟帆行之子元启承嗣绍继世宗祖伯仲叔季孟少长永恒久延寿"
    "福禄祥瑞吉庆嘉善良贤圣哲睿聪慧敏思念志愿望怀慕景仰崇尚敬恭谦诚朴素真纯正"
    "直方中庸衡均齐修治理道法章程典范楷书诗词赋翰墨砚学博广深厚宏弘洪奇卓越超"
    "凡逸群冠魁甲先进升腾跃凌登高峻巍嵩岱昆仑岭岗崖峦峥嵘屹立坚磐磊铁钢金锐铭"
    "钧镇锦钦钊铮铎锡鉴镜钟鼎玉琛瑜瑾璋璞琦琪珏珂琨瑛璟玮珩琅环璧宝珍贵富裕丰"
    "茂繁蔚苍青碧丹赤紫玄白黎朝夕晓暮昼晴朗皓皎昭显晟昱煜炜烨焕灿炎炳烈熙照焱"
    "烁炫煌燃灵雷霆震霖雨雪霜露虹霞岚冰寒春夏秋冬东南西北洋湖溪泉源流润沛沐沧"
    "浪潮汐涵淳渝湘汉淮洛济泓澄澈滔瀚潇漠泊洲津渡浦潭池森桐梓楠枫桦杨柳槐榆杉"
    "檀棠梧栋梁权枢树荫竹筠简策笙箫笛琴瑟韵音律歌啸鸣吟咏言谋略韬弓矢弦戈戟旗"
    "旌麾将帅侯卿相臣君王公士国邦庭堂宫殿阁城京州郡乡野原田园疆骏骐骥驰骋驹骁"
    "骞彪豹熊狮鹰雁鹄鲲蛟麒凤翼翎翱展扬振奋励勤勉劲健壮威猛悍敢果决克胜捷凯功"
    "勋绩业创建开拓辟通畅顺利益惠恩慈悦欣乐欢怡恬静定守卫护佑辅佐弼赞擎三五七"
    "九百千万双重初新极至臻全满圆周侠仙禅悟知观瞻顾临归征巡游逍遥迅徐从容自若"
    "如宜可必允尧舜禹汤唐虞秦楚燕赵魏";
constexpr size_t kBoyEndings = 86;
// This also fixes where the single characters begin: the first of them is at position 1415.
constexpr size_t kBoyPairs = 1414;

constexpr std::string_view kGirlBeginnings =
    "婉静雅淑慧秀巧美丽娟妙芳芷若语诗梦思念忆怀惜怜初晓晚春秋夏冬雪雨霜露云月"
    "星紫青碧丹素白锦绮玉琼瑶灵清幽含映凝寒听依乐安采代海书香绿曼";
constexpr std::string_view kGirlEndings =
    "兰梅菊荷莲蓉薇萱芸菲茜蕊萍蕾蓝琳琪瑾璇珊珠莹婷娴媛嫣妍姗霞虹烟岚溪涵漪音"
    "琴歌蝶燕莺凤羽柔心";
constexpr size_t kGirlPairs = 2505;

size_t lengthOf(std::string_view characters) { return characters.size() / kCharacterBytes; }

// Goes round the beginnings, each round with other endings, so that no pair comes twice.
std::vector<std::string> pairs(std::string_view beginnings, std::string_view endings, size_t count) {
    // Wraps the index round, so callers may pass one beyond the end. The characters must not be
    // empty, as the remainder would then divide by zero.
    const auto characterAt = [](std::string_view characters, size_t index) {
        return std::string(characters.substr(index % lengthOf(characters) * kCharacterBytes, kCharacterBytes));
    };
    std::vector<std::string> names;
    for (size_t i = 0; i < count; ++i) {
        const size_t beginning = i % lengthOf(beginnings), round = i / lengthOf(beginnings);
        // The girls have 66 beginnings and 45 endings. Index 0 joins beginning 0 with ending 17,
        // and index 66 joins it with ending 18. Pairs would repeat only after as many rounds as
        // there are endings; 2505 names need 38 rounds. Without the 17, the first boy's name would
        // be one character doubled, since both strings start alike.
        names.push_back(characterAt(beginnings, beginning) + characterAt(endings, beginning + round + 17));
    }
    return names;
}

std::optional<std::string_view> atPosition(std::span<const std::string> names, int position) {
    // The test for less than 1 comes first, because a negative position would turn into a huge
    // number in the cast.
    if (position < 1 || size_t(position) > names.size()) return std::nullopt;
    return names[position - 1];
}

}  // namespace

std::span<const std::string> FirstNameConf::getData() {
    static const std::vector<std::string> names(std::begin(kFamilyNames), std::end(kFamilyNames));
    return names;
}

std::span<const std::string> BoyNameConf::getData() {
    static const std::vector<std::string> names = [] {
        auto list = pairs(kBoyCharacters, kBoyCharacters.substr(0, kBoyEndings * kCharacterBytes), kBoyPairs);
        for (size_t at = 0; at < kBoyCharacters.size(); at += kCharacterBytes) {
            list.emplace_back(kBoyCharacters.substr(at, kCharacterBytes));
        }
        return list;
    }();
    return names;
}

std::span<const std::string> GirlNameConf::getData() {
    static const std::vector<std::string> names = pairs(kGirlBeginnings, kGirlEndings, kGirlPairs);
    return names;
}

std::optional<std::string_view> FirstNameConf::getFirstNameByIndex(int position) {
    return atPosition(getData(), position);
}
std::optional<std::string_view> BoyNameConf::getBoyNameByIndex(int position) { return atPosition(getData(), position); }
std::optional<std::string_view> GirlNameConf::getGirlNameByIndex(int position) {
    return atPosition(getData(), position);
}

}  // namespace vuro
