#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"
#include "ui/tips/Confirm.h"

namespace vuro {

class Banners;
class BottomBar;
class Marquee;
class MessageChannel;
class WaitEnterGame;

struct NoticeOptions {
    bool allowDuplicate = false;  // of a text that still waits
    double holdSeconds = 2, batchSeconds = 2;
    bool ofFight = false;  // it goes when the fight does
    bool isNews = false;   // it waits for the reader, unless a tap of his has brought it about
};

// A question of the server. The answer goes back as the script request `ret_fn` with {p1: 1 or 0, cb}.
struct CountDownConfirm {
    std::string text, ret_fn;
    Value cb;
    int time = 0;              // seconds; 0 or less: it waits
    int choose = 0;            // 1: yes when the time is up
    std::string btn_a, btn_b;  // no, yes

    static CountDownConfirm from(const Value& record);
};

// A line for the chat window.
struct ChatEcho {
    static constexpr std::string_view kPersonal = "9", kSystem = "system";

    std::string type;  // the channel
    int wintype = 0;
    std::string msg;
};

// Where the game tells the player things and asks him. All texts are markup: escape what another player typed.
//
//     TipsLayer::Instance().showNoticeMsg("银两不足");
//     TipsLayer::Instance().showWarning("确定要丢弃吗？", [oid] { discard(oid); });
//
// Who waits: news, which comes of itself, waits until the player has done with what he reads or fights, and the answer
// to his tap comes at once.
class TipsLayer final : public Node {
public:
    using Callback = std::function<void()>;

    static TipsLayer& Instance();
    TipsLayer();

    Node& tipsUILayer() const { return *tipsUILayer_; }
    Node& getFrontLayer();

    // Floating messages: in the middle of the screen, and (_1) sliding in from the left.
    void showNoticeMsg(std::string_view text, const NoticeOptions& options = {});
    void showNoticeMsg_1(std::string_view text, const NoticeOptions& options = {});
    void pauseNotice();                          // messages in the middle wait …
    void showNoticeMsg();                        // … until this call
    bool takeBackNotice(std::string_view text);  // false: it doesn't wait any more
    void takeDownNotices();                      // those on the screen
    // One such message around its origin, and the height that it takes in a column.
    static std::pair<Ref<Node>, float> createTipsSprite(std::string_view text, std::optional<float> width = {});

    // Dialogs. Each replaces the tip that is shown; see Confirm.h for the button texts.
    void showWarning(std::string text, Callback onSure = {}, Callback onCancel = {}, std::string sureText = {},
                     std::string cancelText = {});
    void showWarning(Confirm confirm);
    void showRichWarning(Confirm confirm) { showWarning(std::move(confirm)); }
    void showSelect(std::string text, Selection::Callback onSure, Selection options = {});
    void showExitUI(bool force = false);  // without force, a channel's own dialog comes first

    void showAlertByCountDown(const CountDownConfirm& question);
    void showAlertByCountDown_1(const CountDownConfirm& question);  // with "don't ask again"
    void showAlertByCountDown_2(const CountDownConfirm& question);  // no dialog: walking away says no
    void showAlertByCountDown_3(const CountDownConfirm& question);  // with the server's button texts
    Callback showAlertByCountDown_2_Cancel;                         // a walk by touch calls and clears it
    bool showAlertByCountDown_1_gouImgVisible = false;
    void forgetAnswers();

    // Announcements. Type 0 goes ahead on the bottom bar and is never dropped.
    void showMoveingNoticeMsg(std::string_view text, std::optional<int> type = {});
    void showMoveingLeftGlobalNoticeMsg(std::string_view text);
    void clearMoveingLeftGlobalNoticeMsg();
    void initMoveingLeftEffectGlobalNoticeMsg();
    void showMoveingLeftEffectGlobalNoticeMsg(std::string_view text);
    void setEffectGlobalPosition(bool inFight);  // also holds for the broadcasts to come

    // The first two hold the floating messages back while they play.
    void showTaskFinish();
    void showMyLevelUp();
    void playFanfare();       // with the pictures of this moment
    Node& layerForChanges();  // for what may be news or an answer
    void showHuoDongYiEffect(std::optional<int> effectId = {});
    void showHongBaoEffect();

    WaitEnterGame* showWaitEnterGame();
    void removeWaitEnterGame();

    // Flights to a button of the home screen. Mode 1 unfolds its function row first, 2 its map panel. The first holds
    // the floating messages back, too.
    void showOpenBtn(const std::string& buttonName, std::string_view iconPath, int mode = 0);
    bool showOpenBtnFlag = false;  // such a flight runs
    void endFlights();

    struct Flight {
        std::optional<Vec2> from;  // the middle of the window
        float scale = 1;
        Vec2 to;
        float endScale = 1;
        double moveSeconds = 1.5, scaleSeconds = 0.5;
    };
    void showImageFlyAction(const Ref<Node>& node, const Flight& flight);

    // Goes on when the player's VIP level has the privilege (a column of VipConf), else offers to recharge.
    void showVipNote(int vipKey, std::string text, std::string rechargeButton = {}, const Callback& onAllowed = {});

    void ResetEffectFlag();
    void Destroy();

    struct Events {
        Signal<const ChatEcho&> chatEcho;
        Signal<int> statusWordWanted;  // over the own player's head
        Signal<int> bodyEffectWanted;  // on the own player
    };
    static Events& events();
    static void echo(std::string_view channel, std::string_view text);

    // Nothing in the client calls these.
    void showMoveingRightNoticeMsg(std::string_view imagePath);
    void clearMoveingLeftEffectGlobalNoticeMsg();
    void showLvlUp();
    void showSkillBtn(int skillId);

private:
    enum class Effect { None, TaskFinish, LevelUpWaits, LevelUp, TaskFinishWaits };
    enum class Reading { Nothing, Window, Lesson, Fight };

    void update(double delta) override;
    Reading whatIsRead();
    void newsComes();      // the messages that come with it wait for it
    bool isNews() const;   // what comes now: he hasn't tapped anything since
    void updateFlights();  // one that waits shows its button

    void playEffect(int id, Vec2 position);
    void afterEffect(double seconds, Callback next);
    void endEffects();
    void resumeNotice();  // unless an effect or a flight would lie under it

    Ref<Node> tipsUILayer_, tipsEffectLayer_, tipsFrontLayer_;
    Ref<MessageChannel> tipsLayer_, tipsLayer_1_;
    Ref<BottomBar> tipsMoveLayer_;
    Ref<Banners> tipsMoveRightLayer_;
    Ref<Marquee> tipsMoveLeftGolbalLayer_, tipsMoveLeftEffectGolbalLayer_;
    Weak<Node> waitEnterGame_;
    Effect showEffect_ = Effect::None;
    Reading reading_ = Reading::Nothing;
    int64_t lastNewsMs_ = 0, readingSinceMs_ = 0;
    std::optional<int64_t> lessonMs_;
    std::set<std::string> showAlertByCountDown_1_data_;  // requests that are answered yes without asking
};

}  // namespace vuro
