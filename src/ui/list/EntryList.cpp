#include "ui/list/EntryList.h"

#include "config/names/Vocabulary.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "ui/cells/RoleHead.h"
#include "ui/kit/FittedText.h"
#include "ui/kit/RedCircle.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/OnTap.h"

namespace vuro {

namespace {

constexpr float kRowHeight = 80, kMargin = 14;
constexpr int kMostActions = 2;
constexpr Node::Tag kFirstActionTag = 101;
constexpr uint8_t kDimmed = 130;

void setTap(Widget& widget, const std::function<void()>& action) {
    action ? onTap(widget, action) : widget.onClick({});
}

// Answers where the leftmost begins.
float drawActions(Node& row, const std::vector<ListEntry::Action>& actions) {
    float edge = row.width() - kMargin;
    for (int place = 0; place < kMostActions; ++place) {
        auto& button = *row.find<Button>(kFirstActionTag + place);
        button.setVisible(place < std::ssize(actions));
        if (!button.isVisible()) continue;
        const ListEntry::Action& action = actions[place];
        button.setName(action.name);
        button.setText(action.label);
        button.setEnabled(action.run != nullptr);
        setTap(button, action.run);
        edge = button.boundingBox().x - kMargin;
    }
    return edge;
}

}  // namespace

EntryList* EntryList::fill(Node& panel, std::string_view textWhenEmpty) {
    EntryList* list = panel.add(make<EntryList>());
    list->setSize(panel.size());
    const Size slot(panel.width(), kRowHeight);
    list->view_ = InitNodeGrid(
        *list, [list] { return list->entries_.size(); }, slot, [slot] { return loadLayout("ListEntry", slot); },
        [list](Node& unit, int index) { list->fillRow(unit, index); });

    Label* hint = list->add(makeStyled<Label>("text"));
    hint->setColor(styleColor("inkSoft"));
    hint->setText(textWhenEmpty);
    hint->setAnchor({0.5, 0.5});
    hint->setPosition(panel.size().center());
    hint->setVisible(false);  // until `show` has been called
    list->emptyHint_ = hint;
    return list;
}

void EntryList::show(std::vector<ListEntry> entries) {
    entries_ = std::move(entries);
    emptyHint_->setVisible(entries_.empty());
    view_->Update();
}

void EntryList::fillRow(Node& unit, int index) const {
    const ListEntry& entry = entries_[index];
    unit.setName(valueToString("entry", index + 1));
    auto& row = *unit.find<Button>("btnEntry");
    row.setSelected(entry.selected);
    setTap(row, entry.onTap);

    auto& picture = *row.find<ImageView>("imgEntry");
    const Size side = picture.size();
    picture.load(entry.icon.empty() ? "skin/cell.png" : entry.icon);
    if (entry.icon.empty()) RoleHead::create(&picture, entry.job, std::max(entry.hd, 1));
    picture.setSize(side);
    picture.setOpacity(entry.dimmed ? kDimmed : 255);
    Func::SetRedCircle(row.find("dotHolder"), entry.dotted);

    auto& note = *row.find<Label>("txtEntryNote");
    note.setText(entry.note);
    note.setX(drawActions(row, entry.actions));
    auto& title = *row.find<Label>("txtEntryTitle");
    title.setColor(styleColor(entry.dimmed ? "inkSoft" : "ink"));
    const float room = note.position().x - note.width() - title.position().x;
    setTextWithin(title, entry.title, room);
    setTextWithin(*row.find<Label>("txtEntryDetail"), entry.detail, room);
}

std::string levelAndJob(int level, int job, int promotion) {
    return valueToString(level, "级 ", Func::getJobName(job, promotion));
}

}  // namespace vuro
