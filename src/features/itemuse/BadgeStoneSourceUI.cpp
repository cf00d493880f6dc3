#include "features/itemuse/BadgeStoneSourceUI.h"

#include "config/activities/ActivityConf.h"
#include "config/items/ItemsConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScrollView.h"
#include "features/bag/parts/ItemSlot.h"
#include "features/missions/MissionScreens.h"
#include "model/items/Materials.h"
#include "model/links/Links.h"
#include "ui/cells/CellImages.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

constexpr int kBadgeStone = 1526;
constexpr float kRowPitch = 80, kLeastHeight = 300;
constexpr std::string_view kEliteMark = "(精英)";  // the row says so in its own way
constexpr Color kLockedText{74, 68, 75};

struct Source {
    std::string name, refusal;  // without a refusal it is open
    int shape = 0;
    std::function<void()> go;
};

Source activitySource(int id) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    if (!row) return {.go = [] {}};
    return {std::string(row->name), ObjectManager::myLevel() < row->level ? valueToString(row->name, "尚未开放") : "",
            row->shape, [row] { FuncKey::goTo(row->dumpUrl); }};
}

Source stageSource(int id) {
    Source source{.go = [id] { MissionData::showByMissionIndex(id); }};
    const MissionRow* row = MissionEntryConf::getDataByIndex(id);
    if (!row) return source;
    source.name = row->name.view();
    if (source.name.ends_with(kEliteMark)) source.name.resize(source.name.size() - kEliteMark.size());
    source.shape = row->shape;
    if (!Func::missionIsOpen(id)) {
        source.name += row->times > 0 ? "-精英(未开放)" : "(未开放)";
        source.refusal = "该关卡尚未开放!";
    } else if (row->times > 0) {
        const int left = MissionData::getLeftCountById(id);
        source.name += valueToString("-精英(", row->times - left, "/", row->times, ")");
    }
    return source;
}

}  // namespace

BadgeStoneSourceUI::BadgeStoneSourceUI() : Page("BadgeStoneSourceUI") {
    button("backBtn", [this] { Close(); });
}

void BadgeStoneSourceUI::AfterCreate() {
    const auto& ids = ItemsConf::getItemsDataByItemId(kBadgeStone)->chapter;
    ScrollView& list = get<ScrollView>("levelLayer");
    float y = std::max(kLeastHeight, kRowPitch * float(ids.size()));
    list.setInnerSize({list.width(), y});
    for (const int id : ids) {
        const Source source = id < ItemsConf::kFirstStageId ? activitySource(id) : stageSource(id);
        Widget& row = *list.content().add(loadLayout("FromChapterUnit"), 0, valueToString("source", id));
        row.setTag(id);
        row.setPosition(0, y -= kRowPitch);
        Label& name = *row.find<Label>("name");
        if (!source.name.empty()) name.setText(source.name);
        if (!source.refusal.empty()) name.setColor(kLockedText);
        row.find<ImageView>("icon")->load(numberedImage("res/newui/mission/key_stages/stage-", source.shape));
        onTap(row, [this, source] {
            if (!source.refusal.empty()) return tell(source.refusal);
            source.go();
            Close();
        });
    }
}

}  // namespace vuro
