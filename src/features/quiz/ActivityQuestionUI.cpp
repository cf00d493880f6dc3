#include "features/quiz/ActivityQuestionUI.h"

#include "config/quiz/Quizzes.h"
#include "core/constants/Activities.h"
#include "core/func/Times.h"
#include "core/state/MyInfo.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/RoleHead.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/text/RichMarkup.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

constexpr int kPlaces = 5, kAnswers = 4, kHourglassFrames = 5;
constexpr int kEmptySeatOpacity = 70;

// A player who came alone has no team to be found in.
std::optional<TeamMember> memberOf(int64_t charId) {
    if (charId <= 0) return std::nullopt;
    if (const TeamMember* member = Team::getInstance().getTeamInfoByCharId(charId)) return *member;
    if (charId != MyInfo.charid) return std::nullopt;
    const OwnPlayer& me = OwnPlayer::getInstance();
    return TeamMember{.name = me.name(), .level = me.getSelfLevel(), .job = me.getSelfJob(), .hd = me.head()};
}

std::string letterImage(std::string_view letter) {
    constexpr std::string_view kNames[] = {"wenhao", "a", "b", "c", "d"};
    return valueToString("res/godui/activity/text_", kNames[answerOfLetter(letter) + 1], ".png");
}

void showHourglass(ImageView& icon, bool waiting) {
    icon.setVisible(waiting);
    if (!waiting) return icon.stopAllActions();
    if (icon.hasActions()) return;
    std::vector<Action> steps;
    for (int frame = 0; frame < kHourglassFrames; ++frame) {
        steps.push_back(act::call([&icon, frame] { icon.load(numberedImage("res/godui/activity/shalou0", frame)); }));
        steps.push_back(act::delay(0.2));
    }
    icon.runAction(act::forever(act::sequence(std::move(steps))));
}

}  // namespace

ActivityQuestionUI::ActivityQuestionUI() : Page("ActivityQuestionUI") {
    for (int answer = 0; answer < kAnswers; ++answer)
        button(valueToString("answerBtn", answer + 1), [this, answer] { quiz_.press(answer); });
}

// After a lost link the quiz is there before the team.
void ActivityQuestionUI::AfterCreate() {
    watch(Team::getInstance().changed, [this] {
        for (int place = 0; place < kPlaces; ++place) drawMember(place);
        drawQuestion();
    });
}

void ActivityQuestionUI::updateQuestion(const Value& state) {
    if (!state.isTable()) return;
    quiz_ = TeamQuiz::from(state);
    if (const bool won = quiz_.levelStatus == LevelStatus_Success; won || quiz_.levelStatus == LevelStatus_Failure) {
        Close();
        return tell(won ? "第二关闯关成功！" : "第二关闯关失败！");
    }
    if (!IsShow() && !Show()) return;
    get("btnClose").setVisible(false);
    for (int place = 0; place < kPlaces; ++place) drawMember(place);
    drawQuestion();
    drawTimer();
    setText("failure",
            valueToString("<color=0x680D00FF>已经答错", quiz_.m_failureNum, "/3（答错超过3题则挑战失败）</color>"));
}

void ActivityQuestionUI::drawMember(int place) {
    Widget& seat = get(valueToString("member", place + 1));
    const int64_t id = place < std::ssize(quiz_.m_memberList) ? quiz_.m_memberList[place] : 0;
    const bool proposes = id > 0 && quiz_.m_tipsList.contains(id);
    const bool thinks = id > 0 && !proposes && id == quiz_.m_answererCharId;
    ImageView& proposal = *seat.find<ImageView>("tipsInfo");
    proposal.load(letterImage(proposes ? quiz_.m_tipsList.at(id) : ""));
    proposal.setVisible(!thinks);
    showHourglass(*seat.find<ImageView>("waitIcon"), thinks);

    const std::optional<TeamMember> member = memberOf(id);
    ImageView& head = *seat.find<ImageView>("headIcon");
    head.load("res/itemsIcon/0.png");
    for (ImageView* image : {&head, &proposal}) image->setOpacity(id > 0 ? 255 : kEmptySeatOpacity);
    if (member) RoleHead::create(&head, member->job, std::max(member->hd, 1));
    SetWidgetText(&seat, "levelInfo", member ? Value(member->level) : Value());
    SetWidgetText(&seat, "nameInfo", member ? member->name : "");
}

void ActivityQuestionUI::drawQuestion() {
    const FlaggedQuestion* row = ActivityAnswerConf::getDataById(quiz_.m_questionId);
    const std::string answerer = escapeRichText(memberOf(quiz_.m_answererCharId).value_or(TeamMember{}).name);
    setText("question", !row ? ""
                             : valueToString("<color=0x680D00FF>第<color=0x630c00ff>", quiz_.m_questionPos, "/",
                                             quiz_.m_questionList.size(), "</color>题，请<color=0x10a030ff>", answerer,
                                             "</color>回答：\n", row->question, "</color>"));

    const bool right = quiz_.m_answerStatus == QuestionStatus_Success;
    const bool judged = right || quiz_.m_answerStatus == QuestionStatus_Failure;
    for (int answer = 0; answer < kAnswers; ++answer) {
        Widget& panel = get(valueToString("pnAnswer", answer + 1));
        const std::string letter(1, static_cast<char>('A' + answer));
        SetWidgetText(&panel, "answerInfo", row ? valueToString(letter, ".", row->answer[answer].text) : "");
        ImageView& mark = *panel.find<ImageView>("resultimage");
        mark.setVisible(judged && answer == answerOfLetter(quiz_.m_AnswerValue));
        mark.load(right ? "res/godui/base/v.png" : "res/godui/base/x.png");
    }
}

void ActivityQuestionUI::drawTimer() {
    for (const char* name : {"timeLeft", "timeIcon"}) get(name).setVisible(quiz_.m_answerStatus == QuestionStatus_Wait);
    Widget& label = get("timeLeft");
    countDown(label, int(quiz_.m_leftTime), [&label](int left) { label.setText(valueToString(left, "秒")); });
}

void ActivityQuestionUI::showSample() {
    Value members = Value::list();
    for (int id = 6; const char* name : {"程远山", "乾元山金光洞太乙真人门下", "方采薇"}) {
        ++id;
        members.append(
            Value::table({{"oid", id}, {"char_id", id}, {"name", name}, {"job", id - 6}, {"level", 50 + id}}));
    }
    Team::getInstance().setTeamMember(members);
    updateQuestion(Value::table({{KEY_MemberList, Value::list({7, 8, 9})},
                                 {KEY_QuestionList, Value::list({1, 2, 3, 4, 5})},
                                 {KEY_QuestionPos, 1},
                                 {KEY_AnswererPos, 0},
                                 {KEY_TipsList, Value::table({{"8", "C"}})},
                                 {KEY_BeginTime, Func::getCurServerTime()},
                                 {KEY_AnswerTime, 20},
                                 {KEY_QuestionStatus, QuestionStatus_Wait}}));
}

}  // namespace vuro
