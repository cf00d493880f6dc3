// The six lists of FacePanel.

#include "base/Utf8.h"
#include "config/combat/PetsConf.h"
#include "config/items/ItemsConf.h"
#include "core/func/RichEscape.h"
#include "engine/layout/Layout.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/Button.h"
#include "features/chat/cells/CellParts.h"
#include "features/chat/input/BubbleState.h"
#include "features/chat/input/MessageBuilder.h"
#include "features/chat/windows/FacePanel.h"
#include "features/chat/windows/ItemSlots.h"
#include "model/baby/BabyData.h"
#include "model/items/BackpackData.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/PetGrid.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/UIManager.h"
#include "ui/text/EmoteSprite.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/PieceTip.h"

namespace vuro {

namespace {

constexpr Size kFaceSlot{55, 55}, kBubbleSlot{440, 80}, kHistorySlot{220, 60}, kItemSlot{88, 88}, kCardSlot{220, 120};
constexpr Size kBubblePreview{270, 65};
constexpr int kHistoryWidth = 10, kBoyHead = 20004, kGirlHead = 20005;

auto layout(const char* name) {
    return [name] { return loadLayout(name); };
}

// Cuts a line to about ten columns, counting ASCII as 1 and the rest as 2: twelve Latin letters
// keep ten, and eight Chinese characters keep five. A wide character after nine narrow ones still
// goes in, which makes eleven. The dots appear only if something was cut.
std::string startOf(std::string_view text) {
    size_t end = 0;
    for (int width = 0; end < text.size() && width < kHistoryWidth;) width += utf8::next(text, end) < 0x80 ? 1 : 2;
    // Half of an emoticon's number would show another emoticon.
    const size_t sign = text.substr(0, end).find_last_not_of("0123456789");
    // If the cut falls among digits that follow a '#', the rest of the number is added.
    // "abcdefgh#123x" is cut after "#1", takes "23" as well and becomes "abcdefgh#123...".
    if (sign != text.npos && text[sign] == '#') end += leadingDigits(text.substr(end, 3)).size();
    return valueToString(text.substr(0, end), end < text.size() ? "..." : "");
}

// Gives nothing for an item without a config row, so callers must test the result. Quality is
// filled in for equipment only.
std::optional<ChatShowRecord> recordOf(const ItemRecord& item, int funcType) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    if (!row) return std::nullopt;
    const auto quality = row->type == g_ITEM_TYPE_ZHUANG_BEI ? std::optional(item.quality) : std::nullopt;
    return ChatShowRecord{item.oid, item.id, quality, std::string(row->name), funcType};
}

// A pet, the baby or a listing.
struct Card {
    ChatShowRecord record;
    std::string title, firstLine, secondLine;
    // Builds a new picture on each call, because cells are emptied and filled again. It is empty
    // in a default Card, which is how drawCards knows a blank slot.
    std::function<Ref<BaseCell>()> picture;
    // When set, secondLine is shown in the price row instead of as plain text.
    bool priced = false;
};

Card petCard(const PetRecord& pet, const PetRow& row) {
    // The record is copied, since the picture is built later, when the grid fills a cell. The
    // fighting mark is looked up at that moment too.
    const auto picture = [pet] {
        const auto cell = PetGrid::createMS(pet.id);
        cell->setLv(pet.level.value_or(0));
        cell->setBind(pet.bind == g_BIND_ITEM);
        if (pet.oid == PetInfoData::getInstance().g_PET_FIGHT_OID()) cell->setStatus(PetGrid::kFighting);
        return cell;
    };
    return {{pet.oid, pet.id, {}, std::string(row.name), g_CHAT_PET_TIPS},
            pet.shownName(),
            valueToString("等级: ", pet.level.value_or(0)),
            valueToString("战力: ", pet.degree),
            picture};
}

// Needs a baby with a name, as the optional is read without a test; drawPets checks it. The record
// carries the player's own oid, and the head's id in place of an item id.
Card babyCard(const BabyRecord& baby) {
    const OwnPlayer& own = OwnPlayer::getInstance();
    const int head = baby.sex == 1 ? kBoyHead : kGirlHead;
    // With satiety known, the level is that percentage of the player's level plus 9, rounded down:
    // satiety 80 at level 41 gives 80 * 50 / 100 = 40. The product is taken in 64 bits so that it
    // can't overflow an int.
    const int64_t level =
        baby.satiety ? int64_t{*baby.satiety} * (own.getSelfLevel() + 9) / 100 : baby.level.value_or(0);
    const auto picture = [head, level] {
        const auto cell = PetGrid::createMS(head, true);
        cell->setLv(static_cast<int>(level));
        return cell;
    };
    return {{own.oid(), head, {}, *baby.name, g_CHAT_BABY_TIPS},
            *baby.name,
            valueToString("等级: ", level),
            valueToString("战力: ", baby.degree.value_or(0)),
            picture};
}

std::optional<Card> listingCard(const Value& listing) {
    const ItemRecord item{.oid = listing["id"].toInt64(),
                          .id = listing["itemid"].toInt(),
                          .count = listing["count"].toInt(),
                          .quality = listing["quality"].toInt(),
                          .bind = listing["bind"].toInt(),
                          .tr = listing["tr"].toInt()};
    const auto record = recordOf(item, g_CHAT_CONSIGNMENT_TIPS);
    // Expired listings and items without a config row get no card, so the panel may show fewer
    // cards than there are listings.
    if (!record || listing["state"].toInt() == AE_STATE_EXPIRED) return std::nullopt;
    const auto picture = [item] {
        const auto cell = ItemGrid::createMS();
        cell->setRecord(item);
        return cell;
    };
    return Card{*record, record->name, "", listing["price"].toText(), picture, true};
}

void drawCards(Node& list, const std::vector<Card>& cards, const std::function<void(const ChatShowRecord&)>& onPick) {
    // At least four slots, and an even number of them: no cards give 4, five give 6.
    const size_t slots = std::max<size_t>(4, cards.size() + cards.size() % 2);
    // Copies the cards and onPick into the filler, because the callers' vectors are gone by the
    // time a cell is filled later.
    InitGrid(list, slots, kCardSlot, layout("chat/PickCard"), [=](Widget& cell, int index) {
        // A slot past the last card gets a default one and goes through the same steps, so nothing
        // of an earlier card stays behind in a cell that is used again.
        const Card card = index < std::ssize(cards) ? cards[index] : Card();
        cell.setName(valueToString("card", index + 1));
        cell.find<Widget>("title")->setText(card.title);
        cell.find<Widget>("firstLine")->setText(card.firstLine);
        cell.find<Widget>("secondLine")->setText(card.priced ? "" : card.secondLine);
        cell.find<Widget>("price")->setText(card.secondLine);
        cell.find("priceRow")->setVisible(card.priced);
        cell.onClick([=] { onPick(card.record); });
        // Blank slots also got a click handler above, so touch is switched off to keep them from
        // offering an empty record.
        cell.setTouchEnabled(card.picture != nullptr);
        Node& holder = *cell.find("picture");
        // Must come before the return, or a cell that turns blank would keep its old picture.
        holder.removeChildren();
        if (!card.picture) return;
        BaseCell* picture = holder.add(card.picture());
        picture->setSize(holder.size());
        picture->setPosition(holder.size().center());
        // The picture takes no touches itself, which leaves the tap to the card's own handler.
        picture->setTouchEnabled(false);
    });
}

// The handlers keep a reference to the row and not a copy, so a row must outlive the cells that
// show it.
void fillBubbleRow(Widget& cell, const BubbleState::Row& row, bool chosen) {
    auto& box = *cell.find<Button>("choose");
    box.setSelected(chosen);
    box.onClick([&row] { BubbleState::getInstance().choose(row); });

    Node& preview = *cell.find("preview");
    preview.removeChildren();
    preview.add(makeChatBubble(&row, kBubblePreview, true));
    Node* words = preview.add(makeChatText("#cc000一切尽在一战曜穹！", 0, 6, LinkSurface::MentionList, &row));
    words->setPosition((kBubblePreview.width - words->width()) / 2, (kBubblePreview.height - words->height()) / 2);

    const std::string time = BubbleState::getInstance().timeText(row);
    cell.find<Widget>("time")->setText(time);
    // A bubble has either a time text or the unlock button, never both.
    cell.find("unlock")->setVisible(time.empty());
    cell.find<Widget>("unlock")->onClick([&row] { BubbleState::unlock(row); });
}

}  // namespace

void FacePanel::drawFaces() {
    // pick needs the grid, but the grid is made from a filler that holds pick. The shared pointer
    // is created empty, copied into pick, and set once InitGrid returns, before a tap can use it.
    const auto grid = std::make_shared<TableViewWrap*>();
    const auto pick = [this, grid](int index) {
        // index is the place in the table, used for the selection mark. number is the config's own
        // number, and that is what the receivers get.
        const int number = FaceConf::dataTb()[index].index;
        selectedFace_ = index;
        (*grid)->Update();
        if (composer_) composer_->setFaceInput(number);
        // Called through a copy, because a callback that closes the panel makes BeforeClose clear
        // the member while it is still running.
        if (const Callback callback = callBackBySelec_) callback(faceInputType, number);
    };
    const auto makeSlot = [] { return make<Panel>(kFaceSlot); };
    *grid = InitGrid(emptyList(), FaceConf::getDataTbLen(), kFaceSlot, makeSlot, [this, pick](Panel& slot, int index) {
        slot.setName(valueToString("face", FaceConf::dataTb()[index].index));
        slot.setBackground(index == selectedFace_ ? "godui/chat/faceSelected.png" : "");
        slot.removeChildren();
        if (const EmoteSprite face = createEmoteSpriteByIndex(index + 1))
            slot.add(face.sprite)->setPosition(kFaceSlot.center() - face.size.center());
        slot.onClick([pick, index] { pick(index); });
    });
}

void FacePanel::drawBubbles() {
    BubbleState& state = BubbleState::getInstance();
    const auto fill = [&state](Widget& cell, int index) {
        const BubbleState::Row& row = *state.qiPaoListTb().at(index);
        cell.setName(valueToString("bubble", row.sType));
        fillBubbleRow(cell, row, static_cast<size_t>(index) == state.selectedQiPaoIndex());
    };
    TableViewWrap* grid =
        InitGrid(emptyList(), state.qiPaoListTb().size(), kBubbleSlot, layout("chat/BubbleRow"), fill);
    // The grid holds the subscription, not the panel, since the callback uses this very grid and
    // another tab will remove it.
    grid->hold(state.changed.subscribe([grid] { grid->Update(); }));
}

void FacePanel::drawHistory() {
    const auto pick = [this](const SentHistoryEntry& entry) {
        // Entries without text are blank slots, and a tap on them does nothing.
        if (entry.typed.empty()) return;
        if (composer_) {
            MessageBuilder::selectHistoryMsg(entry);
            composer_->setMsgInput(entry.typed);
        }
        if (const Callback callback = callBackBySelec_) callback(historyInputType, entry.typed);
    };
    const auto& entries = SentHistory::historyMsgTb();
    InitGrid(
        emptyList(), &entries, kHistorySlot, layout("chat/HistoryCell"), [&entries, pick](Widget& cell, int index) {
            // The click handler gets its own copy, so a tap sends the text that the cell shows
            // even if the history has moved on since.
            const SentHistoryEntry entry = entries.at(index);
            cell.setName(valueToString("history", index + 1));
            // The text is cut before it is escaped and turned into markup, so the cut can't fall
            // inside an escape or a tag.
            cell.find<Widget>("words")->setText(ToNewRichStr(escapeChatText(startOf(entry.typed)), allFaces()));
            cell.onClick([pick, entry] { pick(entry); });
            // Reads the entry from the list again instead of using the copy above, which would
            // still hold the old pin state after togglePin.
            const auto showPin = [&entries, index, lock = cell.find<Button>("lock")] {
                lock->setImage(entries.at(index).pinned ? "godui/base/B_imglock0.png" : "godui/base/B_imglock1.png");
            };
            showPin();
            cell.find<Widget>("lock")->onClick([index, showPin] {
                SentHistory::togglePin(index);
                showPin();
            });
        });
}

void FacePanel::drawItems() {
    fillItemSlots(emptyList(), BackpackData::getFacePanelItemList(), kItemSlot, "godui/base/B_bgitem.png",
                  [this](const ItemRecord& item) {
                      const auto record = recordOf(item, g_CHAT_ITEM_TIPS);
                      // Without a config row the tap has no effect at all: nothing goes to the
                      // composer and no tip opens.
                      if (!record) return;
                      show(*record);
                      const bool equipment = item.type == g_ITEM_TYPE_ZHUANG_BEI;
                      PieceTip{.oid = item.oid,
                               .itemType = item.type,
                               .tipsType = equipment ? g_ITEM_TIPS_UP_QUALITY_TYPE : g_ITEM_TIPS_NO_BUTTON_TYPE}
                          .show();
                  });
}

void FacePanel::drawPets() {
    std::vector<Card> cards;
    const PetInfoData& pets = PetInfoData::getInstance();
    for (const PetRecord* pet : pets.beasts()) {
        // Pets missing from the config are left out.
        if (const PetRow* row = PetsConf::getPetsDataByPetId(pet->id)) cards.push_back(petCard(*pet, *row));
    }
    // A missing name counts as an empty one, and either means no card. babyCard relies on this
    // test.
    if (!BabyData::GetData().name.value_or("").empty()) cards.push_back(babyCard(BabyData::GetData()));
    drawCards(emptyList(), cards, [this](const ChatShowRecord& record) { show(record); });
}

void FacePanel::updateConsignmentListPanel(bool filled) {
    // An answer may come after the player has closed the panel or changed tabs, and drawing it
    // then would overwrite another list.
    if (!IsShow() || curSelectedBtn_ != "consignmentBtn") return;
    // Unfilled, the value has no listings, so drawCards shows its four blank cards.
    const Value listings = filled ? UIManager::callUIFunction("Consignment", "listData") : Value();
    std::vector<Card> cards;
    for (const Value& listing : listings.items()) {
        if (const auto card = listingCard(listing)) cards.push_back(*card);
    }
    drawCards(emptyList(), cards, [this](const ChatShowRecord& record) { show(record); });
}

}  // namespace vuro
