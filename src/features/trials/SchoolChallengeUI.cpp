#include "features/trials/SchoolChallengeUI.h"

#include "config/items/ItemsConf.h"
#include "config/tasks/StoryTaskConf.h"
#include "model/tasks/StoryTaskData.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr int kOffered = 0, kRunning = 1, kSucceeded = 2, kFailed = 3;

bool canRetake(std::optional<int> state, int difficulty) {
    return difficulty == kHardestChallenge && (state == kSucceeded || state == kFailed);
}

const char* statusTxt(int state) {
    return state == kOffered     ? "领取任务"
           : state == kRunning   ? "正在进行"
           : state == kSucceeded ? "任务成功"
                                 : "任务失败";
}

}  // namespace

SchoolChallengeUI::SchoolChallengeUI() : Page("SchoolChallengeUI") {
    for (int difficulty = 1; difficulty <= kHardestChallenge; ++difficulty)
        button(valueToString("btnGet", difficulty), [=, this] { sendRequest(states_[difficulty - 1], difficulty); });
}

void SchoolChallengeUI::AfterCreate() {
    states_ = {};
    for (int difficulty = 1; difficulty <= kHardestChallenge; ++difficulty) {
        const StoryTaskRow& task = *StoryTaskConf::getDataById(kFirstSchoolChallenge + difficulty - 1);
        std::string prizes = valueToString("奖励：", task.money, "银两");
        for (const auto& prize : task.rewards)
            prizes += valueToString("\n", ItemsConf::getItemsDataByItemId(prize.itemId)->name, "×", prize.count);
        setText(valueToString("prizes", difficulty), prizes);
    }
    watch(StoryTaskData::events().leaving, [this](const TaskRecord& task) {
        if (task.taskID == task_id) Close();
    });
}

void SchoolChallengeUI::showWith(const Value& state) {
    Show();
    setData(state);
}

void SchoolChallengeUI::showSample() {
    showWith(Value::table({{"need_item", 1}, {"status_list", Value::list({kSucceeded, kOffered, kFailed})}}));
}

void SchoolChallengeUI::setData(const Value& state) {
    if (!IsShow()) return;
    task_id = state["task_id"].toInt();
    for (int difficulty = 1; difficulty <= kHardestChallenge; ++difficulty) {
        const auto status = states_[difficulty - 1] = state["status_list"][difficulty].maybeInt();
        if (!status) continue;
        setText(valueToString("infoGet", difficulty), canRetake(status, difficulty) ? "再次领取" : statusTxt(*status));
        get(valueToString("btnGet", difficulty))
            .setBright(status == kOffered || status == kRunning || canRetake(status, difficulty));
    }
    setText("tipsTxt", valueToString("消耗", state["need_item"].toInt(), "个挑战令"));
    get("tipsTxt").setVisible(canRetake(states_.back(), kHardestChallenge));
}

void SchoolChallengeUI::sendRequest(std::optional<int> state, int difficulty) const {
    if (state == kOffered || canRetake(state, difficulty)) {
        NetSendScript("ZYTZ_join", Value::table({{"p1", difficulty}}));
    } else if (state == kRunning) {
        tell(valueToString("你已领取", difficulty, "星难度挑战任务，请完成后再来"));
        UIManager::callUIFunction("TaskUI", "showTask", task_id);
    } else if (difficulty != kHardestChallenge) {
        tell("本周不可以挑战");
    }
}

}  // namespace vuro
