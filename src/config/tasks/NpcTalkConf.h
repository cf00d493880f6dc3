#pragma once

#include <cstdint>
#include <string_view>

#include "config/Table.h"
#include "core/func/Numbers.h"

namespace vuro {

// What an NPC says when the server gives him no words.
struct NpcTalkRow {
    int id = 0, npcid = 0;
    std::string_view name, msg;
    int soundId = 0;
};

namespace NpcTalkConf {

inline constexpr NpcTalkRow kLines[] = {
    {1, 140001, "姜子牙", "宁在直中取，不向曲中求。"},
    {2, 140001, "姜子牙", "天数已定，事在人为。"},
    {3, 140001, "姜子牙", "老夫七十二岁才下山，少侠急什么？"},
    {4, 140001, "姜子牙", "差事办得如何了？"},
    {5, 140002, "公孙胜", "云从龙，风从虎，贫道从心。"},
    {6, 140003, "钱掌柜", "小本经营，概不赊账。"},
    {7, 140003, "钱掌柜", "客官随便看，看看不要钱。"},
    {32, 140004, "王铁匠", "趁热才能打铁，有话快说。"},
    {46, 140008, "慧明", "心诚则灵。"},
    {48, 140009, "孙郎中", "新药明日就好，请丞相放心。"},
    {49, 140012, "李靖", "军令如山，不得有误。"},
    {50, 140012, "李靖", "养兵千日，用在一时。"},
    {51, 140031, "哪吒", "我命由我，谁也管不着！"},
    {52, 140032, "杨戬", "什么变化，都逃不过我这只眼。"},
    {75, 140052, "引路仙子", "迷了路就看看任务，它会带你去该去的地方。"},
    {76, 140052, "引路仙子", "少侠一路保重。"},
    {77, 317508, "妖道", "一身修为都散尽了，还敢追来？贫道一只手就够了！"},
};
static_assert(std::ranges::is_sorted(kLines, {}, &NpcTalkRow::npcid));

// One of his lines, by chance; null when he has none.
inline const NpcTalkRow* getNpcTalkMsg(int64_t npcId) {
    const auto lines = Table::findAll(kLines, npcId, &NpcTalkRow::npcid);
    return Table::numbered(lines, Func::mathRandom(1, static_cast<int>(lines.size())));
}

}  // namespace NpcTalkConf

}  // namespace vuro
