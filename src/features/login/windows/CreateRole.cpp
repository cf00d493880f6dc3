#include "features/login/windows/CreateRole.h"

#include <algorithm>
#include <cmath>

#include "base/Text.h"
#include "config/combat/JobConf.h"
#include "config/names/NameData.h"
#include "config/names/Vocabulary.h"
#include "core/state/SafeArea.h"
#include "engine/Director.h"
#include "engine/widget/Button.h"
#include "engine/widget/EditBox.h"
#include "features/login/login_deal.h"
#include "features/login/windows/ChuangRole.h"
#include "features/login/windows/WaitGame.h"
#include "network/http/JournalHttp.h"
#include "ui/notice/Tell.h"
#include "ui/page/Tabs.h"

namespace vuro {

namespace {

struct OfferedJob {
    int jobClass;
    const char* story;
};

// Class 6 has no skills and equipment yet.
constexpr OfferedJob kJobs[] = {
    {1, "披坚执锐，冲锋在前。一剑专破强敌，也能挺身而出，替同伴挡下致命一击。"},
    {2, "驭使天火，焚尽八荒。法术横扫成群的敌人，更能化出分身，令对手难辨虚实。"},
    {3, "逐风而行，百步穿杨。箭术与法术兼修，善设陷阱，山林百兽皆听其号令。"},
    {4, "悬壶济世，妙手回春。为同伴疗伤助战，即使有人倒下，也能将其唤回战场。"},
    {5, "运筹帷幄，算尽天机。以符咒封住敌人的手脚，再夺其气血，化为己用。"},
    {7, "沟通幽冥，号令万灵。召来灵物并肩作战，扰乱敌阵，于无声处扭转战局。"},
};
constexpr int kPlaces = std::size(kJobs);

constexpr float kSpacing = 300;
constexpr float kFrontScale = 1.78f, kSideScale = 1.15f;
constexpr float kSideRise = 70;  // those at the sides stand further back
constexpr float kLeastSwipe = 40;
constexpr double kTurnSeconds = 0.35;
constexpr int kFirstHead = 1;

int jobAt(int place, int sex) { return 2 * kJobs[place].jobClass - 1 + sex; }

// The short way round the ring.
float wrapped(float places) { return std::remainder(places, static_cast<float>(kPlaces)); }

}  // namespace

CreateRole::CreateRole() : LoginPage("CreateRole") {
    setStackPage();
    button("btnStart", [this] { onEnterKey(); });
    button("btnDice", [this](Widget& dice) {
        setText("editName", NameData::random_name(sex_));
        dice.runAction(act::rotateBy(0.3, 360).eased(ease::sineOut));
    });
    button("btnPrevious", [this] { turnBy(-1); });
    button("btnNext", [this] { turnBy(1); });
    button("btnMale", [this] { chooseSex(0); });
    button("btnFemale", [this] { chooseSex(1); });
    button("btnBack", setSelectServerWin);
}

void CreateRole::Reset() { SetData(0, 0); }

void CreateRole::SetData(int defaultJob, int defaultSex) {
    const auto* offered = std::ranges::find(kJobs, jobClassOf(defaultJob), &OfferedJob::jobClass);
    turn_ = offered == std::end(kJobs) ? 0 : static_cast<int>(offered - kJobs);
    sex_ = defaultSex == 0 ? 0 : 1;
}

void CreateRole::fill() {
    Widget& carousel = get("carousel");
    chuangjiandata = {.distance = kSpacing, .tableViewHeight = carousel.height()};
    for (int place = 0; place < kPlaces; ++place) items_.push_back(carousel.add(make<ChuangRole>()));
    carousel.onTouch([this](Widget& widget, TouchPhase phase) {
        if (phase != TouchPhase::Ended) return;
        const float from = widget.toLocal(widget.touchBeganPoint()).x, to = widget.toLocal(widget.touchEndPoint()).x;
        const bool swiped = std::abs(to - from) > kLeastSwipe;
        turnBy(swiped ? (to < from ? 1 : -1) : static_cast<int>(std::lround((to - widget.width() / 2) / kSpacing)));
    });
    get<EditBox>("editName").onEdit([this](EditEvent event, bool byKey) {
        if (event == EditEvent::Return && byKey) onEnterKey();
    });
    const auto glow = [](int opacity) { return act::fadeTo(2, opacity).eased(ease::sineInOut); };
    get("halo").runAction(act::forever(act::sequence({glow(170), glow(255)})));
    pinBackButton();
    addJobButtons();
    placeItems(static_cast<float>(turn_));
    describeChoice();
    JournalHttp::beginChuangJianRoleLog();
}

// The design area leaves room beside or above it on other screens than its own.
void CreateRole::pinBackButton() {
    const Vec2 corner = bg()->toLocal({float(safeArea().g_LEFT_EMPTY_WIDTH), Director::windowSize().height});
    Widget& back = get("btnBack");
    back.setPosition(back.position() + corner - Vec2(0, bg()->height()));
}

void CreateRole::BeforeClose() {
    items_.clear();
    WaitGame::getInstance().Close();
}

void CreateRole::addJobButtons() {
    Widget& row = get("jobs");
    for (int place = 0; place < kPlaces; ++place) {
        Button* job = row.add(get("jobSample").cloneAs<Button>(), 0, valueToString("job", kJobs[place].jobClass));
        job->setTag(place);
        job->setText(Func::getNameByJob(kJobs[place].jobClass));
        job->setVisible(true);
        job->setPosition(row.width() * (static_cast<float>(place) + 0.5f) / kPlaces, row.height() / 2);
        job->onClick([this, place] { turnTo(place); });
    }
}

int CreateRole::chosenPlace() const { return (turn_ % kPlaces + kPlaces) % kPlaces; }

void CreateRole::turnTo(int place) { turnBy(static_cast<int>(wrapped(static_cast<float>(place - chosenPlace())))); }

void CreateRole::turnBy(int steps) {
    if (steps == 0) return;
    items_[chosenPlace()]->closeEff();
    turn_ += steps;
    dress(chosenPlace());
    items_[chosenPlace()]->showEff();
    describeChoice();
    const Action slide = act::tween(kTurnSeconds, [this](Node&) {
        return
            [this, from = shownTurn_](float share) { placeItems(std::lerp(from, static_cast<float>(turn_), share)); };
    });
    Widget& carousel = get("carousel");
    carousel.stopAllActions();
    carousel.runAction(
        act::sequence({slide.eased(ease::sineOut), act::call([this] { items_[chosenPlace()]->closeEff(); })}));
}

void CreateRole::placeItems(float turn) {
    shownTurn_ = turn;
    const float middle = get("carousel").width() / 2;
    for (int place = 0; place < kPlaces; ++place) {
        const float offset = wrapped(static_cast<float>(place) - turn), away = std::abs(offset);
        ChuangRole& item = *items_[place];
        item.setVisible(away < 2);
        if (item.isVisible()) dress(place);
        item.setRoleScale(away < 1 ? std::lerp(kFrontScale, kSideScale, away) : kSideScale * std::max(2 - away, 0.f));
        item.setPosition(middle + (std::clamp(offset, -1.f, 1.f) - 0.5f) * kSpacing, kSideRise * away);
        item.setDepth(-away);
    }
}

// Reading a model takes a while, so those behind the ring wait until they come round.
void CreateRole::dress(int place) {
    if (const int job = jobAt(place, sex_); items_[place]->roleid != job) items_[place]->init(job);
}

void CreateRole::chooseSex(int sex) {
    sex_ = sex;
    placeItems(shownTurn_);
    describeChoice();
}

void CreateRole::describeChoice() {
    const int place = chosenPlace();
    setText("jobName", Func::getNameByJob(kJobs[place].jobClass));
    setText("jobTraits", JobDesConf::getDesByJobId(jobAt(place, sex_)));
    setText("jobStory", kJobs[place].story);
    get<Button>("btnMale").setSelected(sex_ == 0);
    get<Button>("btnFemale").setSelected(sex_ == 1);
    selectTab(get("jobs").children(), place);
}

void CreateRole::onEnterKey() {
    const std::string name(trim(get("editName").text()));
    if (name.empty()) {
        tell("请输入角色名");
        return openField();
    }
    setStartBtnEnabeled(false);
    WaitGame::getInstance().Show();
    login_deal::create(name, jobAt(chosenPlace(), sex_), sex_, kFirstHead, chuangjian_callback);
}

EditBox* CreateRole::fieldToFill() { return &get<EditBox>("editName"); }

void CreateRole::WaitGameClose() {
    WaitGame::getInstance().Close();
    setStartBtnEnabeled(true);
    openField();
}

void CreateRole::setStartBtnEnabeled(bool on) {
    if (IsShow()) get("btnStart").setEnabled(on);
}

}  // namespace vuro
