/*
 * Declares the page that lists touched objects, with one common path for real objects and samples.
 */
#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class BaseObject;

// Lets the player choose among the figures under his finger.
class ObjectSelectUI final : public Page<ObjectSelectUI> {
public:
    ObjectSelectUI() : Page("ObjectSelectUI") { setOverlay(); }

    void showList(Vec2 windowPoint, const std::vector<BaseObject*>& objects);
    void showSample() override;

private:
    // Holds copies of what a row shows, so no pointer to a figure is kept while the list is open.
    struct Choice {
        int64_t oid;
        int type, body;
        std::string name;
    };

    void AfterCreate() override;
    void showChoices(Vec2 windowPoint, const std::vector<Choice>& choices);
    void addRow(const Choice& choice);
    void placeBeside(Vec2 windowPoint);
};

}  // namespace vuro
