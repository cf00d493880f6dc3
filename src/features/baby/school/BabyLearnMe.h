#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

// The courses, on the learning tab of the baby window.
class BabyLearnMe final : public BabyTabPage, public Single<BabyLearnMe> {
public:
    BabyLearnMe();

    static bool ShowByTab();      // this page or the plan, whichever was left last
    void showUIByYiwangShouCe();  // on the first subject's last learned lesson, where it can be forgotten

private:
    enum class State { NotLearned, Learned, Learning, Planned };

    void AfterCreate() override;
    void BeforeClose() override;

    void SetData();
    void showSubjects();
    void tapSubject(int subject);
    void SetSelKe(int subject, int level);
    int GetLearnKeNum() const;
    void SetKeNum();
    void SetKeNumInfo();
    void showGain();
    void showButtons();

    void act();
    void askToForget();
    void forget(int course, const std::string& question);

    int course() const { return selected_.ChangeClassidEx(); }

    Course selected_;
    bool collapsed_ = false;
    State state_ = State::NotLearned;  // of the selected lesson, as it is drawn
};

}  // namespace vuro
