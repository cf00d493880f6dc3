/*
 * Shows a small list of touched figures beside the finger and clicks the one that is picked. The
 * objects are first reduced to plain choices, so the sample takes the same path as real ones. The
 * window is sized from the number of rows before it is placed, since the placing needs its final
 * size.
 */
#include "features/target/ObjectSelectUI.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "ui/cells/RoleHead.h"
#include "ui/kit/Placement.h"
#include "ui/page/FloatingPages.h"
#include "world/click/ObjectClicks.h"
#include "world/map/MapManager.h"
#include "world/object/BaseObject.h"

namespace vuro {

namespace {

constexpr float kRowsInView = 5.5f;  // half a row shows that the list goes on
constexpr float kRowGap = 6, kPadding = 12, kGapToFinger = 36;

std::string_view kindOf(int type) {
    switch (type) {
        case OBJECT_NPC: return "NPC";
        case OBJECT_MONSTER: return "怪物";
        case g_OBJECT_PET: return "召唤兽";
        // Types not named above are shown as players too.
        default: return "玩家";
    }
}

}  // namespace

void ObjectSelectUI::AfterCreate() {
    moveToUpperLayer(*this);
    closeOnTouchOutside(*this);
    watch(MapManager::events().loaded, [this] { Close(); });
}

void ObjectSelectUI::showList(Vec2 windowPoint, const std::vector<BaseObject*>& objects) {
    std::vector<Choice> choices;
    for (const BaseObject* object : objects) {
        choices.push_back({object->GetOid(), object->mObjType, object->mRealBodyId, object->mShowName});
    }
    showChoices(windowPoint, choices);
}

void ObjectSelectUI::showChoices(Vec2 windowPoint, const std::vector<Choice>& choices) {
    if (choices.empty() || !Show()) return;
    auto& list = get<ListView>("choices");
    const float rows = std::min(static_cast<float>(choices.size()), kRowsInView);
    list.setGap(kRowGap);
    // The last row has no gap below it: three rows of height 60 take 3 * 66 - 6 = 192. From six
    // choices on, the height stays at 5.5 rows and the rest is scrolled to.
    list.setSize({list.width(), rows * (get("choice").height() + kRowGap) - kRowGap});
    list.setPosition(kPadding, kPadding);
    bg()->setSize({list.width() + 2 * kPadding, list.height() + 2 * kPadding});
    for (const Choice& choice : choices) addRow(choice);
    placeBeside(windowPoint);
}

void ObjectSelectUI::addRow(const Choice& choice) {
    auto& list = get<ListView>("choices");
    const auto row = get("choice").cloneAs<Widget>();
    // Counted before the row is appended, so the first one is named choice1.
    row->setName(valueToString("choice", list.entries().size() + 1));
    row->setVisible(true);
    RoleHead::create(row->find<ImageView>("imgHead"), choice.body);
    row->find<Widget>("txtName")->setText(choice.name);
    row->find<Widget>("txtKind")->setText(kindOf(choice.type));
    // The row keeps the id and looks the object up at the tap, because the figure may have left
    // while the list was open.
    row->onClick([this, oid = choice.oid] {
        Close();
        ObjectManager::clickObject(ObjectManager::getObject(oid));
    });
    list.append(row);
}

// To the right of the finger while there is room, so that the figures stay in sight.
void ObjectSelectUI::placeBeside(Vec2 finger) {
    const Size window = Director::windowSize(), own = bg()->boundingBox().size();
    const bool fitsRight = finger.x + kGapToFinger + own.width <= window.width;
    // With the finger at 500, a list 200 wide starts at 536 if the window reaches 736, and
    // otherwise at 264.
    const float left = fitsRight ? finger.x + kGapToFinger : finger.x - kGapToFinger - own.width;
    const float bottom = std::min(finger.y - own.height / 2, window.height - own.height);
    // The lower bounds are applied last, so a list larger than the window keeps its left and
    // bottom edges in view.
    placeCorner(*bg(), {std::max(left, 0.f), std::max(bottom, 0.f)});
}

void ObjectSelectUI::showSample() {
    showChoices(Director::windowSize().center(), {{0, OBJECT_NPC, 1000106, "姜子牙"},
                                                  {0, OBJECT_HUMAN, 1000003, "乾元山金光洞太乙真人门下"},
                                                  {0, OBJECT_MONSTER, 1000201, "野猪"}});
}

}  // namespace vuro
