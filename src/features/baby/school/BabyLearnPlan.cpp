/*
 * Shows the running lesson and the plan behind it as a row of cells, with a browser of subjects
 * and levels below. The first free cell switches mAddFlag, and while that is set, tapping an open
 * lesson in the browser offers it for the plan. SetData redraws everything after a change to the
 * baby, whereas taps redraw only what they affect. The grid exists from AfterCreate to
 * BeforeClose, and the redraws depend on it.
 */
#include "features/baby/school/BabyLearnPlan.h"

#include "core/constants/Items.h"
#include "core/func/Times.h"
#include "engine/widget/Button.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/school/BabyLearnMe.h"
#include "features/baby/school/Lessons.h"
#include "model/items/BackpackData.h"
#include "ui/kit/Seconds.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/OnTap.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {
namespace {

using namespace BabyWidgets;
using namespace Lessons;

constexpr int kHelpText = 68;
// One more than the plan holds, for the running lesson in front.
constexpr int kPlanCells = g_BABY_MAXPLAN + 1;
constexpr Size kLevelRow{700, 90};

const BabySchool& school() { return BabyData::GetData().school; }

void showCourse(const Widget& cell, int course, bool running) {
    const CourseRecord* record = school().GetClassInfoById(course);
    // A planned course gets 0, so it can be deleted, while a running one with an end time can't.
    const int64_t endTime = running && record ? record->endTime : 0;
    part(cell, "PanelInfo").setVisible(true);
    part(cell, "txtName").setText(levelTitle(course));
    SetImg(&cell, "imgKe", valueToString("newui/baby/imgKe", Course::ChangeClassid(course).lesson, ".png"));
    part(cell, "imgChong").setVisible(school().gradeOf(course) > 0);
    part(cell, "btnDel").setVisible(endTime <= 0);
    onTap(part(cell, "btnDel"), [course] { confirmDelPlan(course); });
    countDown(part(cell, "txtTime"), Func::secondsUntil(endTime), [&cell](int left) {
        part(cell, "imgTime").setVisible(left > 0);
        part(cell, "txtTime").setText(left > 0 ? Func::second2HouMinSec(left) : "");
    });
}

void offerForPlan(int course) {
    // Only status 0 is confirmed first; the others go straight to AddPlan.
    GetKeImgStatus(course) == 0 ? confirmLearning(course, [course] { AddPlan(course); }) : AddPlan(course);
}

}  // namespace

BabyLearnPlan::BabyLearnPlan() : BabyTabPage("BabyLearnPlan") {
    helpButton("btnHelp", kHelpText);
    button("btnList1", [this] { giveWayTo(BabyLearnMe::getInstance()); });
}

void BabyLearnPlan::AfterCreate() {
    AddTabListener(g_BABY_TAB_LEARN);
    // The page is a single instance, so add mode would otherwise carry over from the last visit.
    mAddFlag = false;
    // The grid must exist before SetData, which updates it. Its indexes start at 0 and levels at
    // 1.
    infoListView = InitGrid(
        get("PanelInfoList"), g_BABY_MAXLEARNLEVEL, kLevelRow, [] { return makeUnit("BabyLearnPlanInfoUnit"); },
        [this](Widget& row, int index) { createInfoListUnit(row, index + 1); });
    watchBaby([this] { SetData(); });
    // The bag only affects the count of manuals, so the rest stays as drawn.
    watchBag([this] { showManuals(); });
    SetData();
}

void BabyLearnPlan::BeforeClose() {
    // Dropped on closing and built anew by AfterCreate.
    infoListView = nullptr;
    // Makes BabyLearnMe::ShowByTab open this page next time.
    g_BABY_LEARN_TAB = 2;
}

void BabyLearnPlan::SetData() {
    // Comes before the drawing because both the add cell and the grid read the flag.
    if (std::ssize(school().plan) >= g_BABY_MAXPLAN) mAddFlag = false;
    InitPanel();
    showManuals();
    showSubjects();
    infoListView->Update();
}

void BabyLearnPlan::InitPanel() {
    std::vector<int> planData;
    // Without a running lesson the list stays empty and the add cell takes the first place.
    if (school().learning > 0) {
        planData = school().plan;
        planData.insert(planData.begin(), school().learning);
    }
    Node& row = get("PanelList");
    row.removeChildren();
    for (int place = 0; place < kPlanCells; ++place) {
        const Widget& cell = addUnit(row, "BabyLearnPlanUnit", place, kPlanCells, {10, 0});
        // With one lesson running and two planned, places 0 to 2 show courses, place 3 is the add
        // cell and the rest stay blank. A full plan fills every place, so no add cell appears.
        if (place < std::ssize(planData)) showCourse(cell, planData[place], place == 0);
        if (place == std::ssize(planData)) showAddCell(cell);
    }
}

void BabyLearnPlan::showAddCell(const Widget& cell) {
    part(cell, "imgAdd").setVisible(true);
    auto& select = part<Button>(cell, "btnSelect");
    select.setSelected(mAddFlag);
    onTap(select, [this, &select] {
        mAddFlag = !mAddFlag;
        select.setSelected(mAddFlag);
        // The rows carry the masks and taps of add mode, so they have to be drawn again.
        infoListView->Update();
    });
}

void BabyLearnPlan::showManuals() {
    // Each relearned lesson costs one manual, so the same number serves for both lessons and cost.
    const int again = school().GetPlanRebuildCount();
    setText("txtTips",
            valueToString("当前学习计划包含 ", again, " 节重修课程，需要消耗 ", again, " 本重修手册，当前拥有 ",
                          BackpackData::getCountByItemId(g_BABY_REBUILDITEM), " 本重修手册"));
}

void BabyLearnPlan::showSubjects() {
    Node& list = get("PanelKeList");
    list.removeChildren();
    for (int subject = g_BABY_BEGINKEID; subject <= g_BABY_ENDKEID; ++subject) {
        const Widget& row = addUnit(list, "BabyLearnPlanSelUnit", subject - g_BABY_BEGINKEID, 1, {0, 3});
        part(row, "txtName").setText(progressTitle(subject));
        part<Button>(row, "btnTask").setSelected(subject == mSelId);
        if (subject != mSelId) onTap(part(row, "btnTask"), [this, subject] { SetSelectIndex(subject); });
    }
}

void BabyLearnPlan::SetSelectIndex(int subject) {
    mSelId = subject;
    showSubjects();
    infoListView->Update();
    infoListView->jumpToTop();
}

void BabyLearnPlan::createInfoListUnit(const Widget& row, int level) {
    part(row, "txtInfoName").setText(levelTitle(Course{mSelId, level}.ChangeClassidEx()));
    Node& lessons = part(row, "PanelItemList");
    lessons.removeChildren();
    for (const int course : Course::all(mSelId, level)) {
        const Widget& cell = addLessonCell(lessons, course, 20);
        const bool open = school().CheckCanLearn(course);
        // In add mode, lessons that can't be learned yet are masked and get no tap. Outside it
        // nothing is masked and the row is only for viewing.
        part(cell, "imgMask").setVisible(mAddFlag && !open);
        if (mAddFlag && open) onTap(part(cell, "btnSelect"), [course] { offerForPlan(course); });
    }
}

}  // namespace vuro
