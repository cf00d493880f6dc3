#include "features/missions/MissionUI.h"

#include <cmath>

#include "config/tasks/StoryTaskConf.h"
#include "engine/widget/ProgressBar.h"
#include "features/bag/parts/ItemSlot.h"
#include "features/missions/MissionScreens.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/Mission.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/Tabs.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"

namespace vuro {
namespace {

using MissionData::screen;

constexpr int kBoxes = 3;
constexpr float kFootstep = 22, kBossReach = 130, kPlainReach = 80;
enum Order { kRoad, kStage, kTouch, kArrow };

const ChapterConf::Row& shownChapter() { return *ChapterConf::getDataById(screen().curChap); }
bool isElite() { return screen().chapType == g_MISSION_INDEX_ELITE; }
Vec2 pointOf(ChapterConf::Place place) { return Vec2(float(place.x), float(place.y)); }

int highestChapter(int side) {
    return side == g_MISSION_INDEX_ELITE ? MissionData::state().maxEliteChap : MissionData::state().maxNormalChap;
}

struct Box {
    int stars, gold;
    bool earned, claimed;
};

Box boxOf(int number) {
    const ChapterConf::Row& chapter = shownChapter();
    const MissionData::Stars held = MissionData::starsOf(chapter.id, screen().chapType);
    const int stars = (isElite() ? chapter.eliteRewardCondition : chapter.rewardCondition).entry(number);
    return {stars, (isElite() ? chapter.eliteRewardContent : chapter.rewardContent).entry(number), held.star >= stars,
            (held.rwd >> (number - 1) & 1) != 0};
}

// A hint stands beside the stage that it is about.
void placeAt(const Node& stage, MissionHint* hint) {
    if (!hint) return;
    const Vec2 point = hint->toLocal(stage.worldBox().center());
    hint->initData(point.x, point.y);
}

}  // namespace

MissionUI::MissionUI() : Page("MissionUI") {
    setReopenedAfterFight();
    setStackPage();
    button("btnClose", [this] { leave(); });
    button("btnPrev", [this] { turnTo(screen().curChap - 1, screen().chapType); });
    button("btnNext", [this] { turnTo(screen().curChap + 1, screen().chapType); });
    button("tabNormal", [this] { turnTo(screen().curChap, g_MISSION_INDEX_NORMAL); });
    button("tabElite", [this] {
        turnTo(std::min(screen().curChap, highestChapter(g_MISSION_INDEX_ELITE)), g_MISSION_INDEX_ELITE);
    });
    for (int box = 1; box <= kBoxes; ++box) button(valueToString("box", box), [this, box] { touchBox(box); });
}

void MissionUI::AfterCreate() {
    watch(MissionData::events().rowsChanged, [this] { updateView(); });
    watch(MissionData::events().starsChanged, [this] { updateStarNum(); });
    watch(MissionData::events().normalChapterTold, [](int chapter) { MissionData::show(chapter, screen().chapType); });
    show();
}

void MissionUI::show() {
    marked_ = 0;
    if (ui) ui->remove();
    const int chapter = screen().curChap;
    setText("txtChapter", valueToString("第", chapter, "章　", shownChapter().name));
    get<ImageView>("imgLand").load(valueToString("newui/mission/land", chapter, ".jpg"));
    get("imgLand").setTint(isElite() ? Color{205, 175, 215} : kWhite);
    get("btnPrev").setVisible(chapter > 1);
    get("btnNext").setVisible(chapter < ChapterConf::maxChap);
    selectTab(get("tabs").children(), screen().chapType);
    updateView();
    updateStarNum();
}

void MissionUI::showArrowByIndex(int mission) {
    marked_ = mission;
    updateView();
}

void MissionUI::updateView() {
    const ChapterConf::Row& chapter = shownChapter();
    const std::span<const int> missions = isElite() ? std::span<const int>(chapter.elite) : chapter.team;
    const auto places = isElite() ? std::span<const ChapterConf::Place>(chapter.elitepos) : chapter.teampos;
    get("stages").removeChildren();
    drawRoad(places);
    for (size_t i = 0; i < missions.size(); ++i) addStage(missions[i], places[i]);
    addStage(chapter.hide[isElite()], chapter.hidepos[isElite()]);
}

void MissionUI::drawRoad(std::span<const ChapterConf::Place> places) {
    for (size_t i = 1; i < places.size(); ++i) {
        const Vec2 from = pointOf(places[i - 1]), way = pointOf(places[i]) - from;
        const float steps = std::round(std::hypot(way.x, way.y) / kFootstep);
        for (float step = 1; step < steps; ++step)
            addImage(get("stages"), "newui/mission/footstep.png", from + way * (step / steps), kRoad);
    }
}

void MissionUI::addStage(int mission, ChapterConf::Place place) {
    Widget& stages = get("stages");
    const int stars = MissionData::getStarById(mission);
    const bool current = stars == 0 && MissionData::isReached(mission);
    Mission* node = stages.add(Mission::create(mission), kStage);
    node->setPosition(pointOf(place));
    node->setStar(stars > 0 || current ? stars : -1);
    node->runScale(current);

    const float reach = node->srctype == g_MISSION_NORMAL ? kPlainReach : kBossReach;
    Widget* touch = stages.add(make<Widget>(), kTouch, valueToString("stage", mission));
    touch->setSize({reach, reach});
    touch->setAnchor({0.5f, 0.5f});
    touch->setPosition(pointOf(place));
    touch->setTouchEnabled(true);
    onTap(*touch, [this, mission] { touchStage(mission); });

    if (marked_ != 0 ? mission != marked_ : !current) return;
    Node* arrow =
        addImage(stages, "newui/mission/arrow.png", pointOf(place) + Vec2(0, reach / 2 + 12), kArrow, "arrow");
    arrow->runAction(act::forever(act::sequence({act::moveBy(0.5, {0, 10}), act::moveBy(0.5, {0, -10})})));
}

void MissionUI::touchStage(int mission) {
    const auto at = MissionData::find(mission);
    const Node& stage = get(valueToString("stage", mission));
    if (!MissionData::isReached(mission)) {
        if (!at->position) return placeAt(stage, tips::show<MissionHideBossTips>({}, at->side));
        return tell(isElite() ? "请先通关对应的普通关卡和前面的精英关卡" : "请先通关前面的关卡");
    }
    if (const int task = MissionData::getCompTaskById(mission); task > 0) {
        const auto* row = StoryTaskConf::getDataById(task);
        return placeAt(stage, tips::show<MissionTips>({}, row ? std::string(row->taskName) : ""));
    }
    ui = StagePanel::over(*bg(), mission, [this] { ui->remove(); });
}

void MissionUI::updateStarNum() {
    const int total = isElite() ? shownChapter().eliteStarTotal : shownChapter().starTotal;
    const int stars = std::clamp(MissionData::starsOf(screen().curChap, screen().chapType).star, 0, total);
    setText("txtStars", valueToString(stars, "/", total));
    get<ProgressBar>("barStars").setPercent(100.f * float(stars) / float(total));
    for (int number = 1; number <= kBoxes; ++number) {
        const Box box = boxOf(number);
        Widget& holder = get(valueToString("box", number));
        const char* look = box.claimed ? "taken" : box.earned ? "ready" : "shut";
        holder.find<ImageView>("imgBox")->load(valueToString("newui/mission/box_", look, ".png"));
        holder.find<Widget>("txtNeed")->setText(box.claimed ? "已领取" : valueToString(box.stars, "星"));
    }
}

void MissionUI::touchBox(int number) {
    const Box box = boxOf(number);
    if (box.claimed) return tell("该宝箱已经领取");
    if (!box.earned) return tell(valueToString("本章集齐", box.stars, "颗星可领取", box.gold, "元宝"));
    MissionData::getMSStarRwd(screen().curChap, screen().chapType, number);
}

void MissionUI::turnTo(int chapter, int side) {
    MissionData::checkMaxMission();
    const bool next = chapter > screen().curChap;
    const ChapterConf::Row* row = ChapterConf::getDataById(chapter);
    if (!row) return;
    // A chapter that only waits for the player's level has a notice of its own.
    if (next && chapter > highestChapter(side) &&
        std::pair(MissionData::state().lastChap, MissionData::state().lastChapType) !=
            std::pair(std::optional(chapter), std::optional(side))) {
        return tell("通关本章后开启下一章");
    }
    MissionData::show(chapter, side, next, {}, screen().backWin);
}

void MissionUI::leave() {
    uisys::winUI::back();
    if (const std::string window = std::exchange(screen().backWin, {}); !window.empty()) UIManager::showUI(window);
}

void MissionUI::showSample() {
    screen() = {};
    const ChapterConf::Row& chapter = shownChapter();
    constexpr int kStars[] = {3, 3, 3, 3, 2, 3, 1};
    for (size_t i = 0; i < std::size(kStars); ++i) MissionData::state().data[chapter.team[i]] = {.stars = kStars[i]};
    MissionData::setMaxNormalIndex();
    MissionData::state().starData[g_MISSION_INDEX_NORMAL][chapter.id] = {.star = 8, .rwd = 1};
    Show();
}

}  // namespace vuro
