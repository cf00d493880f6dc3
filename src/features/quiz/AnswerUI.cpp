/*
 * Runs the window of the picture quiz on the state that QuizEvent holds. A question is a list of
 * stages: pick() judges one figure at a time, and checkYesOrNo() reports one verdict for the whole
 * question, after a wrong pick or the last right one. steps_ and step_ are the progress inside the
 * question on show, while the counts of answers and helps live in QuizEvent. The window redraws on
 * QuizEvent's signals, or after a short pause that lets the player see the verdict.
 */
#include "features/quiz/AnswerUI.h"

#include <algorithm>

#include "config/combat/ExpConf.h"
#include "config/quiz/QuizEventRules.h"
#include "core/constants/Objects.h"
#include "core/func/Times.h"
#include "features/quiz/QuizEvent.h"
#include "features/rewards/parts/ClaimButton.h"
#include "model/activities/Activities.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/CellImages.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/WidgetHelpers.h"
#include "world/registry/UIObjects.h"

namespace vuro {

namespace {

using QuizEventRules::totalHelpNum;

constexpr Node::Tag kVerdictPause = 1;
constexpr double kVerdictSeconds = 1, kGlowTurnSeconds = 15;
constexpr float kUnitGap = 12, kFigureAngle = 15;

// Indexes count from 0 and widget names from 1, so place 0 is "option1". pick() finds the units
// again by these names.
std::string optionName(size_t place) { return valueToString("option", place + 1); }
std::string slotName(size_t step) { return valueToString("slot", step + 1); }

void addFigure(Node& stand, const AnswerConf::Look& look) {
    BaseObject* figure = ObjectMng::createUIObject(&stand, look.body, {.noClip = true});
    if (!figure) return;
    figure->setPosition(stand.width() / 2, 0);
    figure->setFaceAngle(kFigureAngle);
    for (const auto& [slot, id] : {std::pair(OBJECTBODY_HAIR, look.hair),
                                   {OBJECTBODY_WEAPON, look.weapon},
                                   {OBJECTBODY_WING1, look.wing},
                                   {OBJECTBODY_MOUNT, look.mount}}) {
        // An id of 0 or less means the look has no such part.
        if (id > 0) figure->SetBodyPartId(slot, id);
    }
}

}  // namespace

AnswerUI::AnswerUI() : Page("AnswerUI") {
    button("helpBtn", [this] { helpBtn(); });
    button("getBtn", [this] { getBtn(); });
}

void AnswerUI::AfterCreate() {
    get("effImg").runAction(act::forever(act::rotateBy(kGlowTurnSeconds, 360)));
    watch(QuizEvent::replaced, [this] { startOver(); });
    watch(QuizEvent::giftTaken, [this] { showGift(); });
    watch(Activities::events().listsChanged, [this] { startCountdown(); });
    startCountdown();
    startOver();
}

// Closing asks for the gift even if getBtn was never pressed. Nothing is sent without a state or
// once the gift is taken.
void AnswerUI::BeforeClose() {
    if (QuizEvent::data() && !QuizEvent::data()->reward) QuizEvent::c2s_getQuestionReward();
}

void AnswerUI::startOver() {
    // A pause left from the old state would otherwise fire later and redraw over the new one.
    bg()->stopActionsByTag(kVerdictPause);
    showCurQuestionInfo();
    // The answer arrives through QuizEvent::setData(), whose signal leads back here with data.
    // After forget() the same signal comes without data, so the questions are asked for again.
    if (!QuizEvent::data()) QuizEvent::c2s_getQuestions();
}

void AnswerUI::startCountdown() {
    Widget& label = get("leftTimeLabel");
    countDown(label, int(Activities::getActivityLeftTimeById(Activities::qiYuanId)) - 1, [&label](int eventLeftTime) {
        label.setText(eventLeftTime > 0 ? Func::second2Src(eventLeftTime) : "00:00:00");
    });
}

void AnswerUI::showCurQuestionInfo() {
    const QuizEvent::State* quiz = QuizEvent::data();
    const AnswerConf::Row* question = quiz ? quiz->question() : nullptr;
    Widget& label = get("questionLabel");
    // With 6 right and 1 wrong the heading says question 8. Without a state it stays blank, and
    // with a state but no question it says that the quiz is done.
    label.setText(question ? valueToString("第", quiz->answered() + 1, "题：", question->desc)
                           : (quiz ? "曜穹奇缘已经完成" : ""));
    get("optionNumLabel").setX(label.boundingBox().x + label.width() + 5);
    get("finishedImg").setVisible(quiz && !question);
    showMoneyAndExp();
    showGift();

    // No question leaves no stages, which makes showOptionUnit() clear the figures and stop there.
    // Both fields must be set before that call.
    steps_ = question ? question->stages() : decltype(steps_){};
    step_ = 0;
    get("answerPanel").removeChildren();
    for (size_t step = 0; step < steps_.size(); ++step)
        addUnit("answerPanel", "unitAnswerPanel", step, steps_.size()).setName(slotName(step));
    showOptionUnit();
    // A question without stages offers nothing to pick, so it counts as right at once; otherwise
    // the quiz could never get past it.
    if (question && steps_.size() == 0) checkYesOrNo(true);
}

void AnswerUI::showMoneyAndExp() {
    // Until the server has told the state, zero counts stand in.
    const QuizEvent::State quiz = QuizEvent::data() ? *QuizEvent::data() : QuizEvent::State{};
    const OwnPlayer& me = OwnPlayer::getInstance();
    const int level = me.getSelfLevel();
    const int64_t bar = expConf::barOf(level);
    const bool takesExp = bar == 0 || me.mMeInfo.mExp < bar;  // a full one has no next level
    setText("zqlLabel", valueToString(quiz.right, "/", quiz.answered()));
    setText("jyLabel", takesExp ? QuizEventRules::expFor(level, quiz.right, quiz.wrong) : 0);
    setText("ylLabel", QuizEventRules::silverFor(level, quiz.right, quiz.wrong));
}

void AnswerUI::showOptionUnit() {
    const bool asks = step_ < steps_.size();
    // step_ is the number of stages done, so the second of three shows "(1/3)".
    setText("optionNumLabel", asks ? valueToString("(", step_, "/", steps_.size(), ")") : "");
    get("optionPanel").removeChildren();
    // Comes before the early return, since it also gives back the help button that pick() locked.
    showHelp();
    if (!asks) return;
    const AnswerConf::Stage& options = steps_[step_];
    for (size_t place = 0; place < options.size(); ++place) {
        Widget& unit = addUnit("optionPanel", "unitOptionPanel", place, options.size());
        unit.setName(optionName(place));
        SetWidgetText(&unit, "optionTxt", options[place].name);
        addFigure(*unit.find("shapePanel"), options[place].look);
        unit.find<Widget>("optionBg")->onClick([this, place] { pick(place); });
    }
}

// The button is dimmed when no help is left but still takes touches, so that helpBtn() can say why
// it refuses. The lower bound keeps a count above the limit from showing as negative.
void AnswerUI::showHelp() {
    const QuizEvent::State* quiz = QuizEvent::data();
    const int left = quiz && quiz->question() ? std::max(totalHelpNum - quiz->help, 0) : 0;
    setText("helpNumLabel", valueToString("求助（", left, "/", totalHelpNum, "）"));
    get("helpBtn").setBright(left > 0);
    get("helpBtn").setTouchEnabled(quiz != nullptr);
}

void AnswerUI::showGift() {
    const QuizEvent::State* quiz = QuizEvent::data();
    get("effImg").setVisible(quiz && quiz->hasGiftWaiting());
    get("takenImg").setVisible(quiz && quiz->reward);
}

// Adds a visible copy of the pattern to a row that is centred as a whole. Three units of 100 in a
// panel of 500 have a pitch of 112 and start at (500 + 12 - 336) / 2 = 88, so they stand at 88,
// 200 and 312.
Widget& AnswerUI::addUnit(std::string_view panel, std::string_view pattern, size_t place, size_t count) const {
    Widget& row = get(panel);
    Widget& unit = *row.add(get(pattern).cloneAs<Widget>());
    const float pitch = unit.width() + kUnitGap;
    unit.setPosition((row.width() + kUnitGap - pitch * float(count)) / 2 + pitch * float(place), 0);
    unit.setVisible(true);
    return unit;
}

void AnswerUI::pick(size_t place) {
    const AnswerConf::Stage& options = steps_[step_];
    const AnswerConf::Option option = options[place];
    // All figures are locked before anything else, so a second tap during the pause can't be
    // judged. The right one is marked even when the pick was wrong.
    for (size_t other = 0; other < options.size(); ++other) {
        const Widget& unit = get(optionName(other));
        unit.find<Widget>("optionBg")->setTouchEnabled(false);
        if (options[other].right) SetChildNodeVisible(&unit, "right", true);
    }
    get("helpBtn").setTouchEnabled(false);
    if (!option.right) SetChildNodeVisible(&get(optionName(place)), "wrong", true);
    // One wrong pick ends the question; its remaining stages are skipped.
    if (!option.right) return checkYesOrNo(false);

    Widget& slot = get(slotName(step_));
    loadNumbered(*slot.find<ImageView>("headImg"), "roleIcon/", option.look.body, 1);
    SetWidgetText(&slot, "optionTxt", option.name);
    // step_ moves on at once while the old figures stay up for the pause. A pick in that time
    // would be judged against the next stage, hence the locks above.
    if (++step_ == steps_.size()) return checkYesOrNo(true);
    bg()->after(
        kVerdictSeconds, [this] { showOptionUnit(); }, kVerdictPause);
}

// The verdict counts at once, so that closing the window can't undo it; only the next picture waits.
void AnswerUI::checkYesOrNo(bool right) {
    // This raises the counts but sends no signal, so the redraw below has to be asked for here.
    QuizEvent::answer(right);
    constexpr std::string_view kVerdicts[] = {"很遗憾，答错了", "恭喜你，答对了"};
    // Takes back earlier verdicts, so that quick answers don't pile up notices.
    for (const std::string_view before : kVerdicts) TipsLayer::Instance().takeBackNotice(before);
    tell(kVerdicts[right]);
    bg()->after(
        kVerdictSeconds, [this] { showCurQuestionInfo(); }, kVerdictPause);
}

// Finds the right figure of the current stage and picks it for the player, so a helped stage runs
// the same path as a tapped one. A help is spent only when there is a right figure to pick.
void AnswerUI::helpBtn() {
    const QuizEvent::State* quiz = QuizEvent::data();
    if (!quiz) return;
    if (!quiz->question()) return tell("答题已经完成无法求助");
    if (quiz->help >= totalHelpNum) return tell("求助次数已用完");
    // True in the pause after the last stage, when there is nothing left to help with.
    if (step_ >= steps_.size()) return;
    const AnswerConf::Stage& options = steps_[step_];
    const auto right = std::ranges::find(options, true, &AnswerConf::Option::right);
    if (right == options.end()) return;
    QuizEvent::useHelp();
    pick(static_cast<size_t>(right - options.begin()));
}

void AnswerUI::getBtn() {
    const QuizEvent::State* quiz = QuizEvent::data();
    if (!quiz || quiz->reward) return tell("你已经领取过奖励了");
    if (!quiz->hasGiftWaiting()) return tell("回答正确6道及以上的玩家可以获得奇缘礼包");
    // reward isn't set here; it changes when the server's reply reaches setGiftTaken().
    QuizEvent::c2s_getQuestionReward();
}

void AnswerUI::showSample() {
    const int last = AnswerConf::data().back().id;
    // 6 right and 1 wrong make 7 answered, so ids[7], the last row of the table, is the question
    // on show.
    QuizEvent::setData({.ids = {1, 2, 3, 4, 5, 6, 7, last, 8, 9}, .right = 6, .wrong = 1, .help = 1});
    Show();
}

}  // namespace vuro
