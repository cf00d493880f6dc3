#pragma once

#include <string_view>
#include <vector>

#include "config/Table.h"

// What shopkeepers say.
namespace vuro::ShopDialogConf {

inline constexpr int kRefusals = 100;

struct Row {
    int id;  // the group
    std::string_view msg;
};

inline constexpr Row data[] = {
    {1, "客官里边请，今日新到了一批好货。"},
    {1, "小店童叟无欺，您尽管挑。"},
    {1, "走过路过，可别错过。"},
    {1, "出门在外，多备些丹药总没有错。"},
    {1, "看看不要钱，摸坏了可得赔。"},
    {2, "老夫云游四海，今日在此歇脚。"},
    {2, "这件东西，是我拿三坛好酒换来的。"},
    {2, "过了这个村，可就没这个店了。"},
    {2, "东海的珠，昆仑的玉，担子里都有。"},
    {2, "天黑之前我就要上路，客官抓紧。"},
    {3, "嘘，别问货是从哪儿来的。"},
    {3, "有缘人才找得到我。"},
    {3, "识货的，一眼就够了。"},
    {3, "今日之事，出了门就忘了吧。"},
    {4, "好眼力，这可是镇店之宝。"},
    {4, "钱货两清，多谢惠顾。"},
    {4, "这个价卖给您，我可是亏了本。"},
    {4, "用着顺手，记得再来。"},
    {5, "货架刚换过，您再瞧瞧。"},
    {5, "压箱底的都给您搬出来了。"},
    {5, "这一批，总有一件合您心意。"},
    {5, "伙计，把后院那几箱也抬上来！"},
    {5, "好货不怕等，您看这不就来了。"},
    {5, "再换下去，我这把老骨头可要散架了。"},
    {kRefusals, "小本生意，概不赊账。"},
    {kRefusals, "客官，您的钱好像还差一些。"},
    {kRefusals, "真不巧，这件已经卖完了。"},
    {kRefusals, "今日打烊，明日请早。"},
    {kRefusals, "这回没有缘分，下回定有好运。"},
};

inline std::vector<const Row*> getAllDialogById(int group) {
    return Table::select(data, [group](const Row& row) { return row.id == group; });
}

}  // namespace vuro::ShopDialogConf
