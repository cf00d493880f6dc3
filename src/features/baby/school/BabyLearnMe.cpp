/*
 * Draws the courses in a chain: SetData fills the subject list and calls SetKeNum for the lessons,
 * which calls SetKeNumInfo for the selected lesson's details, gain and buttons. Taps change
 * selected_ and re-enter the chain where the change begins to show. SetKeNumInfo also derives
 * state_, which act follows, so it must run after each change of selection. A course change in the
 * baby's record redraws the whole chain.
 */
#include "features/baby/school/BabyLearnMe.h"

#include <cmath>

#include "config/combat/baby/BabyLearnConf.h"
#include "core/constants/Items.h"
#include "core/func/Times.h"
#include "engine/widget/Button.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/school/BabyLearnPlan.h"
#include "features/baby/school/Lessons.h"
#include "features/purchase/Purchase.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/SummonBeastConfirmUI.h"

namespace vuro {
namespace {

using namespace BabyWidgets;
using namespace Lessons;

constexpr float kLessonGap = 36, kButtonShift = 95;

const BabySchool& school() { return BabyData::GetData().school; }

// A course without a record yields a default one, so callers need no null check.
CourseRecord recordOf(int course) {
    const CourseRecord* record = school().GetClassInfoById(course);
    return record ? *record : CourseRecord();
}

// For level 1, lesson 3 this looks at level 1, lesson 4 and at level 2, lesson 1, because the last
// lesson of a level is followed by the next level's first. A record or a place in the plan counts
// as begun.
bool isFollowed(const Course& course) {
    const auto isBegun = [](const Course& other) {
        return school().GetClassInfoById(other.ChangeClassidEx()) || school().CheckPlan(other.ChangeClassidEx());
    };
    return isBegun({course.subject, course.level, course.lesson + 1}) || isBegun({course.subject, course.level + 1, 1});
}

std::string timeLeftUntil(int64_t endTime) {
    const double left = double(endTime) - double(Func::getCurServerTime());
    // Rounds up to whole minutes: 61 seconds left count as 120, and the last second still counts
    // as a minute.
    return left > 0 ? "剩余 " + Func::second2DayHouMin(std::ceil(left / 60) * 60).text : "即将下课";
}

}  // namespace

BabyLearnMe::BabyLearnMe() : BabyTabPage("BabyLearnMe") {
    button("btnList2", [this] { giveWayTo(BabyLearnPlan::getInstance()); });
    button("btnQD", [this] { act(); });
    button("btnYW", [this] { askToForget(); });
}

bool BabyLearnMe::ShowByTab() {
    return g_BABY_LEARN_TAB == 1 ? getInstance().Show() : BabyLearnPlan::getInstance().Show();
}

void BabyLearnMe::showUIByYiwangShouCe() {
    const int learned = school().GetKeCurrCount(g_BABY_BEGINKEID);
    // Show comes first because AfterCreate makes its own selection, which would replace the one
    // below. With nothing learned that default stays.
    if (!Show() || learned == 0) return;
    // Uses the count as a position: three learned lessons select index 2, the third course. This
    // relies on the subject's lessons being learned in order.
    selected_ = Course::ChangeClassid(Course::all(g_BABY_BEGINKEID)[learned - 1]);
    SetData();
}

void BabyLearnMe::AfterCreate() {
    AddTabListener(g_BABY_TAB_LEARN);
    watch(BabyData::changed(), [this](const Value& update) {
        // Other changes to the baby do not touch this page.
        if (update.has(g_BABY_KEY_COURSE)) SetData();
    });
    collapsed_ = false;
    SetSelKe(g_BABY_BEGINKEID, 1);
}

// ShowByTab reads this to return here; the plan page writes 2.
void BabyLearnMe::BeforeClose() { g_BABY_LEARN_TAB = 1; }

void BabyLearnMe::SetData() {
    setText("txtK", valueToString("(", school().GetKeCurrCount(), "/", g_BABY_NEEDLEARN, ")"));
    showSubjects();
    SetKeNum();
}

void BabyLearnMe::showSubjects() {
    Node& list = get("PanelList");
    list.removeChildren();
    int place = 0;
    // The shared place counter puts the levels right below their subject: with three levels open
    // under the first subject at place 0, the second subject lands at place 4.
    const auto addRow = [&](std::string_view layout, std::string_view title, bool chosen, auto tapped) -> Widget& {
        Widget& row = addUnit(list, layout, place++, 1);
        part(row, "txtName").setText(title);
        part<Button>(row, "btnTask").setSelected(chosen);
        onTap(part(row, "btnTask"), tapped);
        return row;
    };
    for (int subject = g_BABY_BEGINKEID; subject <= g_BABY_ENDKEID; ++subject) {
        const bool chosen = subject == selected_.subject, open = chosen && !collapsed_;
        const Widget& row =
            addRow("BabyLearnKeSelUnit1", progressTitle(subject), chosen, [this, subject] { tapSubject(subject); });
        part(row, "imgStatus").setRotation(chosen ? 180 : 0);
        for (int level = 1; open && level <= g_BABY_MAXLEARNLEVEL; ++level) {
            addRow("BabyLearnKeSelUnit2", progressTitle(subject, level), level == selected_.level,
                   [this, subject, level] { SetSelKe(subject, level); });
        }
    }
}

// Tapping the chosen subject folds or unfolds its levels and keeps the level; another subject
// opens unfolded at level 1.
void BabyLearnMe::tapSubject(int subject) {
    const bool same = subject == selected_.subject;
    collapsed_ = same && !collapsed_;
    SetSelKe(subject, same ? selected_.level : 1);
}

void BabyLearnMe::SetSelKe(int subject, int level) {
    selected_ = {subject, level};
    // GetLearnKeNum reads the subject and level from selected_, so they must be set before this.
    selected_.lesson = GetLearnKeNum();
    SetData();
}

// The first lesson with the lowest grade.
int BabyLearnMe::GetLearnKeNum() const {
    const std::vector<int> courses = Course::all(selected_.subject, selected_.level);
    // Grades 2, 1, 1 pick the second lesson, as min keeps the first of equals. The level must have
    // at least one course, since min has no result for an empty range.
    return Course::ChangeClassid(std::ranges::min(courses, {}, [](int id) { return school().gradeOf(id); })).lesson;
}

void BabyLearnMe::SetKeNum() {
    Node& row = get("PanelNumList");
    row.removeChildren();
    for (const int id : Course::all(selected_.subject, selected_.level)) {
        auto& select = part<Button>(addLessonCell(row, id, kLessonGap), "btnSelect");
        // Subject and level stay the same, so the subject list need not be rebuilt.
        onTap(select, [this, id] {
            selected_ = Course::ChangeClassid(id);
            SetKeNum();
        });
        select.setSelected(id == course());
        select.setTouchEnabled(id != course());
    }
    SetKeNumInfo();
}

void BabyLearnMe::SetKeNumInfo() {
    // Indexed by State, so the order must match the enum's.
    constexpr std::string_view kStatuses[] = {"未学习", "已学习", "学习中", "计划中"};
    const CourseRecord record = recordOf(course());
    // The plan is checked first because a lesson planned for relearning already has a grade and
    // would otherwise show as learned. A running one comes before the grade for the same reason.
    state_ = school().CheckPlan(course()) ? State::Planned
             : record.endTime > 0         ? State::Learning
             : record.grade               ? State::Learned
                                          : State::NotLearned;
    const auto needed = Course::before(course());
    setText("txtKeName", GetKeName(course()));
    setText("txtKeTime", valueToString(BabyLearnLevelConf::getInfo(selected_.level)->ts, "小时"));
    setText("txtKeNeed", needed ? GetKeName(*needed) : "无");
    setText("txtKeEffect", BabyLearnConf::getInfo(selected_.subject)->desc);
    setText("txtKePD", GetNumPD(record.grade.value_or(0)));
    setText("txtKeStatus", kStatuses[size_t(state_)]);
    get("imgKeStatus").setVisible(state_ == State::Learning);
    // The end time is the one drawn here, while state_ is read anew at each tick.
    nowAndEverySecond(get("txtKeStatusTime"), [this, end = record.endTime] {
        setText("txtKeStatusTime", state_ == State::Learning ? timeLeftUntil(end) : "");
        return state_ == State::Learning;
    });
    showGain();
    showButtons();
}

void BabyLearnMe::showGain() {
    const int gain = recordOf(course()).gain;
    const int most = BabyPDAddConf::getInfo(selected_.subject, selected_.level, selected_.lesson)->maxvalue;
    // Values are in thousandths: a gain of 1500 out of 3000 reads as 1.5/3. Once the maximum is
    // reached, the limit is left out.
    const std::string limit = gain < most ? valueToString("#coral/", most / 1000.0) : "";
    setText("PanelKePDAdd",
            gain > 0 ? ToNewRichStr(valueToString("#black( #green", gain / 1000.0, limit, " #black)")) : "");
}

void BabyLearnMe::showButtons() {
    // A lesson with a begun successor offers no forgetting.
    const bool forgettable = state_ == State::Learned && !isFollowed(selected_);
    setText("txtQD", state_ == State::Planned ? "取消计划" : state_ == State::Learned ? "重修" : "学习");
    get("btnYW").setVisible(forgettable);
    Widget& main = get("btnQD");
    main.setVisible(state_ != State::Learning);
    // Centred when alone, moved right when the forget button needs room beside it.
    main.setX(main.parent()->width() / 2 + (forgettable ? kButtonShift : 0));
}

// Follows the state behind the button's label. With no lesson running the course starts at once,
// otherwise it joins the plan if there is room. Relearning skips confirmLearning: it goes through
// CheckRebuildItem when starting and straight to AddPlan when planning.
void BabyLearnMe::act() {
    const int id = course();
    if (state_ == State::Planned) return confirmDelPlan(id);
    const bool again = state_ == State::Learned;
    if (school().learning <= 0) {
        const auto learn = [id] { BabyRequests::learn(id); };
        return again ? CheckRebuildItem(id, learn) : confirmLearning(id, learn);
    }
    if (std::ssize(school().plan) >= g_BABY_MAXPLAN) return tell("当前学习计划已满");
    again ? AddPlan(id) : confirmLearning(id, [id] { AddPlan(id); });
}

void BabyLearnMe::askToForget() {
    // Forgetting covers the whole subject, so one running or planned lesson in it is enough to
    // refuse.
    if (school().isUnderWay(selected_.subject)) return tell("这个科目还有课程正在学习或计划中，不能遗忘");
    const std::string question = valueToString("确定要遗忘", subjectName(selected_.subject), "科目的所有课程吗？");
    ask(question, [this, id = course(), question] { forget(id, question); });
}

// It can't be undone, so the question comes a second time.
void BabyLearnMe::forget(int id, const std::string& question) {
    if (BackpackData::getCountByItemId(g_ITEM_YI_WANG_SHOU_CE) < 1) {
        // The callback enters forget again, which counts the items anew before asking. The page
        // may have closed during the purchase, hence the IsShow check. The course and question are
        // copies, so a later selection does not redirect them.
        return Purchase::aotoBuyItemById(g_ITEM_YI_WANG_SHOU_CE, 1, [this, id, question] {
            if (IsShow()) forget(id, question);
        });
    }
    SummonBeastConfirmUI::getInstance().showByResolveEquip(question, "resolve",
                                                           [id] { BabyRequests::forgetSubjectOf(id); });
}

}  // namespace vuro
