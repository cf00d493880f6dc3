// The academy's quiz: its members answer in turn, and the fourth wrong or missing answer loses it.
#include <list>

#include "base/Clock.h"
#include "config/quiz/Quizzes.h"
#include "core/func/RichEscape.h"
#include "server/Draw.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

constexpr int kActivity = 1030, kAcademy = 2205;
constexpr size_t kQuestions = 8;
constexpr int kMostFailures = 3, kAnswerSeconds = 20, kPauseSeconds = 2;

struct Sitting {
    std::vector<int64_t> members;  // character ids; 0 for who has left
    std::vector<int64_t> ready;    // those who see the quiz: their map stands, and they don't fight
    size_t turn = 0;               // of the members
    std::vector<int> questions;
    int position = -1;  // before the first question
    int failures = 0;
    int status = QuestionStatus_Wait, stage = LevelStatus_InQuestion;
    int64_t beginTime = 0;
    double goesOnAt = 0;  // on the monotonic clock
    std::map<int64_t, std::string> proposals;
    std::string letter;

    bool isReady(int64_t member) const { return std::ranges::count(ready, member) > 0; }
    bool waitsForAnswer() const { return position >= 0 && status == QuestionStatus_Wait; }
    const FlaggedQuestion& question() const { return *ActivityAnswerConf::getDataById(questions[position]); }
    Value record() const;
};

Value Sitting::record() const {
    return Value::table({{KEY_MemberList, toSaved(members)},
                         {KEY_QuestionList, toSaved(questions)},
                         {KEY_QuestionId, questions[position]},
                         {KEY_QuestionPos, position},
                         {KEY_FailureNumber, std::min(failures, kMostFailures)},
                         {KEY_BeginTime, beginTime},
                         {KEY_AnswerTime, kAnswerSeconds},
                         {KEY_AnswererPos, turn},
                         {KEY_TipsList, toSaved(proposals)},
                         {KEY_QuestionStatus, status},
                         {KEY_LevelStatus, stage},
                         {KEY_AnswerValue, letter}});
}

bool isLetter(const std::string& text) { return text.size() == 1 && text[0] >= 'A' && text[0] <= 'D'; }

class Academy {
public:
    explicit Academy(Server& server) : world_(server.world) {}

    void admit(const std::vector<Player*>& players);
    void welcome(Player& player);
    void answer(Player& player, const std::string& letter);
    void propose(Player& player, const std::string& letter);
    void tick();

private:
    Sitting* sittingOf(const Player& player);
    std::vector<Player*> present(const Sitting& sitting);
    void tell(const Sitting& sitting);
    void passTurn(Sitting& sitting);
    void lookWhoIsReady(Sitting& sitting);
    void judge(Sitting& sitting, int status);
    void goOn(Sitting& sitting);
    void pose(Sitting& sitting);
    void finish(Sitting& sitting, bool won);

    World& world_;
    std::list<Sitting> sittings_;
};

Sitting* Academy::sittingOf(const Player& player) {
    for (Sitting& sitting : sittings_) {
        if (std::ranges::count(sitting.members, player.role.charid) > 0) return &sitting;
    }
    return nullptr;
}

std::vector<Player*> Academy::present(const Sitting& sitting) {
    std::vector<Player*> players;
    for (const int64_t member : sitting.members) {
        if (Player* player = world_.find(member); player && player->role.place.mapId == kAcademy)
            players.push_back(player);
    }
    return players;
}

void Academy::tell(const Sitting& sitting) {
    for (const Player* player : present(sitting)) {
        if (isFree(*player)) player->script("CHH_S2C_1", sitting.record());
    }
}

void Academy::admit(const std::vector<Player*>& players) {
    Sitting sitting{.questions = drawIds(ActivityAnswerConf::data(), kQuestions),
                    .goesOnAt = Clock::monotonic() + kAnswerSeconds};
    for (Player* player : players) {
        if (Sitting* earlier = sittingOf(*player)) std::ranges::replace(earlier->members, player->role.charid, 0);
        sitting.members.push_back(player->role.charid);
    }
    sitting.turn = sitting.members.size() - 1;  // the first question passes it on
    sittings_.push_back(std::move(sitting));
    for (Player* player : players) world_.transfer(*player, entranceOf(kAcademy).value_or(kStartPlace));
}

void Academy::welcome(Player& player) {
    Sitting* sitting = sittingOf(player);
    if (sitting && player.role.place.mapId == kAcademy && sitting->position < 0)
        sitting->goesOnAt = Clock::monotonic() + kPauseSeconds;
}

void Academy::answer(Player& player, const std::string& letter) {
    Sitting* sitting = sittingOf(player);
    if (!sitting || !sitting->waitsForAnswer() || !isLetter(letter)) return;
    if (sitting->members[sitting->turn] != player.role.charid) return;
    sitting->letter = letter;
    const bool right = sitting->question().answer[letter[0] - 'A'].right;
    judge(*sitting, right ? QuestionStatus_Success : QuestionStatus_Failure);
}

void Academy::propose(Player& player, const std::string& letter) {
    Sitting* sitting = sittingOf(player);
    if (!sitting || !sitting->waitsForAnswer() || !isLetter(letter)) return;
    sitting->proposals[player.role.charid] = letter;
    tell(*sitting);
}

void Academy::judge(Sitting& sitting, int status) {
    sitting.status = status;
    sitting.goesOnAt = Clock::monotonic() + kPauseSeconds;
    if (status != QuestionStatus_Success) {
        ++sitting.failures;
        const auto& answers = sitting.question().answer;
        const auto right = std::ranges::find(answers, true, &FlaggedQuestion::Answer::right);
        const char letter = static_cast<char>('A' + (right - answers.begin()));
        for (Player* player : present(sitting))
            player->notice(valueToString("正确答案是", std::string(1, letter), "：", right->text));
    }
    tell(sitting);
}

void Academy::goOn(Sitting& sitting) {
    if (sitting.waitsForAnswer()) return judge(sitting, QuestionStatus_Timeout);
    if (sitting.failures > kMostFailures) return finish(sitting, false);
    if (sitting.position + 1 == std::ssize(sitting.questions)) return finish(sitting, true);
    ++sitting.position;
    passTurn(sitting);
    pose(sitting);
}

// To the next who is ready; there must be one.
void Academy::passTurn(Sitting& sitting) {
    do {
        sitting.turn = (sitting.turn + 1) % sitting.members.size();
    } while (!sitting.isReady(sitting.members[sitting.turn]));
}

void Academy::pose(Sitting& sitting) {
    sitting.status = QuestionStatus_Wait;
    sitting.beginTime = wallSeconds();
    sitting.goesOnAt = Clock::monotonic() + kAnswerSeconds;
    sitting.proposals.clear();
    sitting.letter.clear();
    tell(sitting);
}

// Who fights at that moment is shown out afterwards, before he reads the verdict: a new map closes windows.
void Academy::finish(Sitting& sitting, bool won) {
    sitting.stage = won ? LevelStatus_Success : LevelStatus_Failure;
    const auto showOut = [this](Player& player) {
        if (player.role.place.mapId != kAcademy) return;
        const Place exit = exitOf(kAcademy);
        // So that he waits there for a leader who still fights.
        if (Team* team = teamOf(player)) team->memberOf(player)->broughtTo = exit.mapId;
        world_.transfer(player, exit);
    };
    for (Player* player : present(sitting)) {
        isFighting(*player) ? whenFree(*player, showOut) : showOut(*player);
        won ? finishQuiz(*player, kActivity) : player->notice("答错超过3题，问道书院挑战失败");
    }
}

void Academy::lookWhoIsReady(Sitting& sitting) {
    const std::vector<int64_t> before = std::exchange(sitting.ready, {});
    const std::vector<Player*> players = present(sitting);
    for (int64_t& member : sitting.members) {
        const auto here = std::ranges::find(players, member, [](const Player* one) { return one->role.charid; });
        if (here == players.end())
            member = 0;
        else if (isFree(**here) && (**here).answers())
            sitting.ready.push_back(member);
    }
    if (sitting.ready == before || sitting.ready.empty()) return;
    for (const Player* missing : players) {
        const bool fights = isFighting(*missing);
        if ((!fights && missing->answers()) || std::ranges::count(before, missing->role.charid) == 0) continue;
        for (const int64_t member : sitting.ready)
            world_.find(member)->notice(
                valueToString(escapeRichText(missing->role.name), fights ? "正在战斗" : "掉线了", "，暂由别人作答"));
    }
    const bool hasLostItsAnswerer = !sitting.isReady(sitting.members[sitting.turn]);
    if (sitting.waitsForAnswer() && (hasLostItsAnswerer || before.empty())) {
        if (hasLostItsAnswerer) passTurn(sitting);
        pose(sitting);  // with all the time
    } else if (sitting.position >= 0) {
        tell(sitting);
    }
}

// Nobody is waited for but the one whose turn it is. Time stands still while none is ready.
void Academy::tick() {
    for (Sitting& sitting : sittings_) {
        lookWhoIsReady(sitting);
        if (!sitting.ready.empty() && Clock::monotonic() >= sitting.goesOnAt) goOn(sitting);
    }
    sittings_.remove_if([](const Sitting& sitting) {
        const bool isEmpty = std::ranges::count(sitting.members, 0) == std::ssize(sitting.members);
        return isEmpty || sitting.stage != LevelStatus_InQuestion;
    });
    // One who comes back after a while finds nothing left to do.
    for (Player* player : world_.watchersOf(kAcademy)) {
        if (!sittingOf(*player) && isFree(*player)) world_.transfer(*player, exitOf(kAcademy));
    }
}

}  // namespace

void enterAcademy(Player& player) {
    if (!requireActivity(player, kActivity)) return;
    if (timesLeft(player.role, kActivity) == 0) return player.notice("今天的次数已经用完了");
    tellWhoIsUnpaid(player, kActivity);
    player.server.service<Academy>().admit(bandOf(player));
}

void registerTeamQuiz(Server& server) {
    Academy& academy = server.service<Academy>();
    offerActivity(server, kActivity);
    server.world.arrived.connect([&academy](Player& player) { academy.welcome(player); });
    server.ticked.connect([&academy] { academy.tick(); });
    // The client sends its own verdict along, which isn't needed.
    server.onScript("CHH_C2S_2",
                    [&academy](Player& player, const Value& data) { academy.answer(player, data["p2"].toText()); });
    server.onScript("CHH_C2S_3",
                    [&academy](Player& player, const Value& data) { academy.propose(player, data["p1"].toText()); });
}

}  // namespace vuro::server
