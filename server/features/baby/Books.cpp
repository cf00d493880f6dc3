// Two secret books become one of the next tier, or at the top any one of that tier. A failure gives one of them back.

#include "base/Random.h"
#include "config/combat/baby/BabySkillConf.h"
#include "core/constants/Items.h"
#include "server/features/baby/BabyActions.h"
#include "server/features/items/Items.h"

namespace vuro::server::baby {
namespace {

constexpr int kTiers = 3;  // the books of a skill follow each other in the table

struct Book {
    const BabyMiJiRow* row;
    int bind;

    std::vector<ItemRecord> stacksIn(const Belongings& own) const {
        return own.where(
            [&](const ItemRecord& item) { return own.bag().holds(item) && item.id == row->id && item.bind == bind; });
    }
};

Book bookOf(const Value& id, const Value& bind) {
    return {BabyMiJiHeChengConf::getInfoByItemId(id.toInt()), bind.toInt()};
}

int outcomeOf(const BabyMiJiRow& book, bool success) {
    if (!success) return book.id;
    if (book.step < kTiers) return book.id + 1;
    const auto all = BabyMiJiHeChengConf::getData();
    return all[kTiers * Random::between(1, int(all.size()) / kTiers) - 1].id;
}

// Answers the refusal, or "".
std::string mergePair(const Role& role, Belongings& own, const std::array<Book, 2>& books, std::vector<int>& made) {
    for (const Book& book : books) {
        const auto stacks = book.stacksIn(own);
        if (stacks.empty()) return "秘籍数量不足";
        own.take(stacks.front().oid, 1);
    }
    const BabyMiJiRow& lead = *books[Random::between(0, 1)].row;
    const bool success = Random::between(1, 100) <= lead.rate;
    const ItemRow& row = *ItemsConf::getItemsDataByItemId(outcomeOf(lead, success));
    ItemRecord outcome = own.make(role, row, row.quality);
    outcome.bind = books[0].bind == g_BIND_ITEM ? g_BIND_ITEM : books[1].bind;
    if (success) made.push_back(row.id);
    return own.receive(outcome) != 0 ? "" : "背包已满";
}

// The books that succeeded; nothing after a refusal.
std::optional<std::vector<int>> merge(Player& player, const std::array<Book, 2>& books, int times) {
    if (!books[0].row || !books[1].row || books[0].row->step != books[1].row->step)
        return player.notice("请放入两本相同阶级的宝贝技能秘籍"), std::nullopt;
    std::vector<int> made;
    const bool done = changeItems(player, [&](Belongings& own) {
        std::string refusal;
        for (int i = 0; i < times && refusal.empty(); ++i) refusal = mergePair(player.role, own, books, made);
        return refusal;
    });
    return done ? std::optional(made) : std::nullopt;
}

}  // namespace

void mergeBooks(Player& player, Baby&, const Value& request) {
    if (const auto made = merge(player, {bookOf(request["1"], request["2"]), bookOf(request["3"], request["4"])}, 1)) {
        player.notice(made->empty() ? "合成失败，损失了一本秘籍"
                                    : valueToString("合成了", ItemsConf::getItemsDataByItemId(made->front())->name));
    }
    player.script("S241", Value::table());
}

void mergeAllBooks(Player& player, Baby&, const Value& request) {
    const Book book = bookOf(request["1"], request["2"]);
    int count = 0;
    if (book.row) {
        for (const ItemRecord& stack : book.stacksIn(player.role.state<Belongings>())) count += stack.count;
    }
    const int times = std::max(count / 2, 1);
    if (const auto made = merge(player, {book, book}, times))
        player.notice(valueToString("合成", times, "次，成功", made->size(), "次"));
    player.script("S243", Value::table());
}

}  // namespace vuro::server::baby
