#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/widget/Widget.h"

namespace vuro {

class TableViewWrap;

// A row with a picture, two lines of plain text, and at its right a note or up to two buttons.
struct ListEntry {
    struct Action {
        std::string name, label;
        std::function<void()> run;  // none: the button is disabled
    };

    int job = 0, hd = 0;  // the head of a role …
    std::string icon;     // … or this picture
    std::string title, detail, note;
    bool dimmed = false, selected = false, dotted = false;
    std::function<void()> onTap;
    std::vector<Action> actions;  // the main one first
};

// People, teams or mails from the top down. The rows are named "entry1" ….
class EntryList final : public Node {
public:
    static EntryList* fill(Node& panel, std::string_view textWhenEmpty);

    void show(std::vector<ListEntry> entries);  // the rows in view stay

private:
    void fillRow(Node& unit, int index) const;

    std::vector<ListEntry> entries_;
    TableViewWrap* view_ = nullptr;
    Widget* emptyHint_ = nullptr;
};

std::string levelAndJob(int level, int job, int promotion = 0);  // "42级 剑侠"

}  // namespace vuro
