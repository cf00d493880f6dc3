#include "features/quest/StoryTaskNpcUI.h"

#include <utility>

#include "core/audio/AudioMananger.h"
#include "model/tasks/StoryTaskData.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {

namespace {

void answerHandInLine() {
    const BaseObject* npc = ObjectManager::getObject(StoryTaskData::current().currTalkNpcOid);
    const TaskRecord* task = npc ? StoryTaskData::getTaskInfoByNpcId(npc->mId) : nullptr;
    const std::string_view answer = task ? task->row()->lastMeTalk : "";
    answer.empty() ? StoryTaskData::sendTalkToNpc() : StoryTaskData::showMeTalkUI(answer);
}

}  // namespace

StoryTaskNpcUI::StoryTaskNpcUI() : TalkPage("StoryTaskNpcUI") {
    button("btnSkipTalk", [this] { finish(); });
}

void StoryTaskNpcUI::setInfo(int talkId, std::optional<int> taskId) {
    const auto lines = StoryTalkConf::getStoryTalkMsg(talkId);
    if (lines.empty() || !Show()) return;
    linesLeft_ = lines;
    if (taskId) ended_ = [id = *taskId] { StoryTaskData::sendConfirmTalk(id); };
    showNextLine();
}

void StoryTaskNpcUI::setHandInLine(std::string_view text, std::string_view name, int shape) {
    setTalkData(text, name, shape);
    if (IsShow()) ended_ = answerHandInLine;
}

void StoryTaskNpcUI::setTalkData(std::string_view text, std::string_view name, int shape) {
    if (!Show()) return;
    showNpcLine(text, name, shape);
}

void StoryTaskNpcUI::BeforeClose() {
    linesLeft_ = {};
    ended_ = nullptr;
    if (voice_ >= 0) AudioMananger::getInstance().stopEffect(std::exchange(voice_, -1));
}

void StoryTaskNpcUI::onTap() { linesLeft_.empty() ? finish() : showNextLine(); }

void StoryTaskNpcUI::showNextLine() {
    const StoryTalkRow& line = linesLeft_.front();
    linesLeft_ = linesLeft_.subspan(1);
    line.npcname.empty() ? showOwnLine(line.msg) : showNpcLine(line.msg, line.npcname, line.shape);
    get("btnSkipTalk").setVisible(!linesLeft_.empty());

    AudioMananger& audio = AudioMananger::getInstance();
    if (voice_ >= 0) audio.stopEffect(std::exchange(voice_, -1));
    if (line.soundId > 0) voice_ = audio.playEffect(line.soundId).audioId;
}

void StoryTaskNpcUI::finish() {
    const auto ended = std::exchange(ended_, nullptr);
    Close();
    if (ended) ended();
}

void StoryTaskNpcUI::showSample() { setInfo(StoryTaskConf::mainStory().front().taskTalkid, {}); }

}  // namespace vuro
