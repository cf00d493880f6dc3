// The home screen's lists: chat lines, tasks and the team.

#include "core/constants/Activities.h"
#include "core/constants/Tasks.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Panel.h"
#include "engine/widget/RichText2.h"
#include "features/home/HomeState.h"
#include "features/home/HomeUI.h"
#include "model/guild/GuildWar.h"
#include "model/tasks/StoryTaskData.h"
#include "model/tasks/TaskTexts.h"
#include "ui/cells/RoleHead.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"
#include "ui/text/RichMarkup.h"
#include "world/click/GuidedWalk.h"
#include "world/click/ObjectClicks.h"
#include "world/object/BaseObject.h"
#include "world/registry/ObjectMng.h"
#include "world/tasks/TaskActions.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

constexpr size_t kKeptChatLines = 3;
constexpr float kFontSize = 18;
constexpr float kCardMargin = 10;
constexpr int kStripColorStyle = 1;
constexpr double kNextTaskSeconds = 0.2, kNoTaskSeconds = 5;

Ref<Panel> card(float width, std::string_view markup) {
    const auto text = make<RichText2>(markup, kFontSize, Size(width - 2 * kCardMargin, 0), styleColor("light"));
    auto panel = make<Panel>(Size(width, text->height() + 2 * kCardMargin));
    panel->setBackground("home/glass.png");
    panel->setTouchEnabled(true);
    panel->add(text)->setPosition(panel->size().center());
    return panel;
}

Ref<Panel> emptyCard(float width, std::string_view text) { return card(width, colored(styleColor("lightSoft"), text)); }

Ref<Panel> titledCard(float width, const Value& title, const Value& text) {
    const auto markup = [](const Value& part) {
        return ToNewRichStr(ChatColorChange(part.toText(), kStripColorStyle));
    };
    return card(width, colored(styleColor("gold"), markup(title)) + "\n" + markup(text));
}

Ref<Panel> taskCard(float width, const TaskRecord& task) {
    auto entry = titledCard(width, StoryTaskData::GetTitleInfo(task).title, StoryTaskData::homeLine(task));
    entry->setTag(task.taskID);
    entry->setName(valueToString("homeTask", task.taskID));
    onTap(*entry, [id = task.taskID] {
        // An impatient tap would start a running bar anew.
        if (!UIManager::isShow("TaskProgress")) StoryTaskData::doTaskAction(id);
    });
    return entry;
}

// Without a name: the one whom the goal's place is meant for.
void challengeFoeNear(Cell place, std::optional<int> npcId) {
    constexpr int kReach = 8;  // cells
    for (const Ref<BaseObject>& object : ObjectMng::allObjects()) {
        const Cell at = object->getPos();
        const bool isNear = std::abs(at.x - place.x) <= kReach && std::abs(at.y - place.y) <= kReach;
        if (object->mObjType == OBJECT_MONSTER && (npcId ? object->mId == *npcId : isNear))
            return ObjectManager::challenge(object->GetOid());
    }
}

Ref<Panel> goalCard(float width, const GuildWar::FactionFightGoal& goal) {
    auto entry = titledCard(width, goal.title, goal.desc);
    onTap(*entry, [place = Cell{goal.x, goal.y}, npcId = goal.npcid] {
        StoryTaskData::GoToPos(place.x, place.y, [place, npcId](TaskResult result) {
            StoryTaskData::setTaskCallback();
            StoryTaskData::removeWalkIcon();
            if (result == TaskResult::Arrived) challengeFoeNear(place, npcId);
        });
    });
    return entry;
}

Ref<Widget> memberCard(const TeamMember& member) {
    Ref<Widget> row = loadLayout("home/TeamMember");
    if (!row) return nullptr;
    RoleHead::create(row->find<ImageView>("imgMember"), member.job, std::max(member.hd, 1));
    row->find<Widget>("txtMemberName")->setText(member.name);
    row->find<Widget>("txtMemberLevel")->setText(valueToString(member.level, "级", member.leave ? "  暂离" : ""));
    row->find("imgLeader")->setVisible(member.leader);
    return row;
}

// Such a task is followed and claimed in the reward hub.
bool hasEventPage(const TaskRecord& task) {
    const StoryTaskRow* row = StoryTaskConf::getDataById(task.taskID);
    return row && (row->taskClass == g_TaskType_RenShengYingJia || row->taskClass == g_TaskType_BanWoChengZhang);
}

}  // namespace

void HomeUI::addChatMsgData(std::string_view markup, std::function<void()> onLink) {
    Node& strip = part("chatLines");
    RichText2* line = strip.add(make<RichText2>(markup, kFontSize, Size(strip.width(), 0), styleColor("light")));
    if (onLink) line->onLink([onLink = std::move(onLink)](Node::Tag, const std::string&) { onLink(); });
    chatLines_.push_front(line);
    for (; chatLines_.size() > kKeptChatLines; chatLines_.pop_back()) chatLines_.back()->remove();

    // Lines fill the strip from its top, and then push the oldest out, a whole one at a time.
    const float room = strip.parent()->height();
    float y = 0, top = 0;
    for (RichText2* shown : chatLines_) {
        shown->setAnchor({});
        shown->setPosition(0, y);
        if (top == y) top += shown->heightOfLastLines(room - y);
        y += shown->height();
    }
    strip.setSize({strip.width(), top});
    strip.setY(room - top);
}

void HomeUI::clearHomeUIChatMsgData() {
    chatLines_.clear();
    part("chatLines").removeChildren();
}

void HomeUI::drawTaskPanel() {
    const HomeState& home = homeState();
    const bool tasks = home.taskTabSel == Home::Tab::Task;
    part("taskBody").setVisible(home.tasksUnfolded);
    Node& fold = part("btnFoldTask");
    fold.setFlippedX(!home.tasksUnfolded);
    fold.setX(home.tasksUnfolded ? fold.parent()->width() - fold.width() / 2 : fold.width() / 2);
    part<Button>("tabTask").setSelected(tasks);
    part<Button>("tabTeam").setSelected(!tasks);
    part("ScrollTask").setVisible(tasks);
    part("ScrollTeam").setVisible(!tasks && home.teamShown);
}

void HomeUI::setTaskInfo() {
    auto& list = part<ListView>("ScrollTask");
    std::vector<Ref<Panel>> cards;
    if (homeState().mapType == kGuildWarPlay) {
        for (const auto& goal : GuildWar::GetTaskData()) {
            cards.push_back(goalCard(list.width(), goal));
            cards.back()->setName(valueToString("warGoal", cards.size()));
        }
    }
    for (const auto& [topic, markup] : homeState().taskPanelLines) cards.push_back(card(list.width(), markup));
    for (const TaskRecord* task : StoryTaskData::tbTaskSortData()) {
        if (!hasEventPage(*task)) cards.push_back(taskCard(list.width(), *task));
    }

    // Most often the next task is on its way, and the old one stays till then.
    const std::vector<Node*> old = list.entries();
    if (cards.empty() && !old.empty() && old.front()->tag() != Node::kNoTag) {
        old.front()->after(kNextTaskSeconds, [this, &list] {
            list.clear();
            setTaskInfo();
        });
        return;
    }
    list.clear();
    for (const Ref<Panel>& entry : cards) list.append(entry);
    if (cards.empty() && isIntroduced())
        list.append(emptyCard(list.width(), "暂无任务"))->after(kNoTaskSeconds, [this] { leadToOffers(); });
}

void HomeUI::leadToOffers() {
    auto& list = part<ListView>("ScrollTask");
    list.clear();
    Widget& hint = *list.append(emptyCard(list.width(), "暂无任务，点此查看可接任务"));
    hint.setName("homeNoTask");
    vuro::onTap(hint, [] { UIManager::callUIFunction("TaskUI", "showOffers"); });
}

void HomeUI::updateAllTeamList() {
    auto& list = part<ListView>("ScrollTeam");
    list.clear();
    for (const TeamMember& member : Team::getInstance().teamMember()) {
        if (const auto row = memberCard(member)) vuro::onTap(*list.append(row), Home::btnTeamClick);
    }
    if (!Team::getInstance().isInTeam())
        vuro::onTap(*list.append(emptyCard(list.width(), "尚未加入队伍，点此寻找")), Home::btnTeamClick);
}

}  // namespace vuro
