#include <map>

#include "core/constants/Missions.h"
#include "core/errors/SelfRepair.h"
#include "core/func/Times.h"
#include "engine/render/TextureCache.h"
#include "features/entry/InWorld.h"
#include "features/story/StoryFixture.h"
#include "model/player/OwnPlayer.h"
#include "support/CallLog.h"
#include "ui/notice/WaitEnterGame.h"
#include "ui/tips/DegreeTips.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"
#include "ui/tips/units/PetTips.h"
#include "ui/tips/units/ResultTips.h"

// The gallery of all that the notice layer shows. The pictures are kept in the build folder's shots/tips.
namespace vuro {
namespace {

using Samples = std::map<std::string, std::function<void()>>;

constexpr double kGreetingSeconds = 5;  // until the messages of the login have faded
constexpr Vec2 kOrigin, kTouch(420, 300);
constexpr char kQuestion[] = "#green叶小满</color>邀请你加入队伍，是否同意？";
constexpr char kBroadcast[] = "恭喜#yellow程远山</color>在梁山争霸赛中夺得冠军，名扬三界！";

TipsLayer& layer() { return TipsLayer::Instance(); }

std::string repeated(std::string_view text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
}

void showVitality(int energy) {
    OwnPlayer::getInstance().setSelfEnergy(energy);
    OwnPlayer::getInstance().setSelfEnergyLastUpdate(Func::getCurServerTime() - 100);
    tips::show<VitalityTips>(kTouch)->initDataView();
}

void showDungeon() {
    CallLog::listen("ZdfbConf", "getInfo",
                    Value::table({{"name", "第一层"},
                                  {"desc", "妖魔盘踞洞府多年，过往的客商苦不堪言。叫上伙伴，一起去端了它！"},
                                  {"rewards", Value::list({10004, 5000, 10000, 800, 103, 2, 104, 1, 105, 3})}}));
    tips::show<zdfb_tips>(kOrigin, 1, 1);
}

// A unit that has no entry under its name is shown without data.
Samples unitSamples() {
    const CountDownConfirm question{.text = kQuestion, .time = 30, .choose = 1, .btn_a = "拒绝"};
    const Selection boxes{.boxes = {Selection::Box{"材料不足时自动购买", true}, Selection::Box{"优先使用绑定的材料"}}};
    return {
        {"WarningTips", [] { tips::show("WarningTips", kOrigin, {"确定要丢弃吗？"}); }},
        {"RichWarningTips", [=] { layer().showAlertByCountDown(question); }},
        {"RichWarningTips-single", [=] { layer().showAlertByCountDown_3(question); }},
        {"RichWarningTips-long", [] { layer().showWarning(repeated("跨服竞技阶段下线就会失去参赛资格。", 30)); }},
        {"RichWarningTipsOne", [=] { layer().showAlertByCountDown_1(question); }},
        {"RichSelectTips", [=] { layer().showSelect("要把这件装备强化到下一级吗？", {}, boxes); }},
        {"TaskTip", [] { tips::show<TaskTip>(kTouch, TaskTip::Data{.itemid = 103, .day = 3}); }},
        {"MonTip", [] { tips::show<MonTip>(kTouch, 2001); }},
        {"VitalityTips", [] { showVitality(5); }},
        {"VitalityTips-full", [] { showVitality(9999); }},
        {"TipsContent", [] { tips::show<TipsContent>(kTouch, "每天五点重置次数"); }},
        {"TipsLabel", [] { tips::show<TipsLabel>(kTouch, "通关上一章之后，才能挑战本章"); }},
        {"TipsErrorLog", [] { tips::show<TipsErrorLog>(kOrigin, repeated("SCRIPT ERROR: no item 7\n", 50)); }},
        {"MissionTips", [] { tips::show<MissionTips>(kOrigin, "大闹野猪林")->initData(kTouch.x, kTouch.y); }},
        {"MissionHideBossTips", [] { tips::show<MissionHideBossTips>(kTouch, g_MISSION_INDEX_ELITE); }},
        {"NpcProgressBar", [] { tips::show<NpcProgressBar>(kOrigin)->progressStart("正在采集草药……"); }},
        {"LevelUpTips", [] { tips::show<LevelUpTips>(kOrigin)->update(); }},
        {"StoryTaskReward", [] { tips::show("StoryTaskReward", kOrigin, {2004}); }},
        {"ZdfbResult", [] { tips::show<ZdfbResult>(kOrigin, 1); }},
        {"ZdfbResult-lost", [] { tips::show<ZdfbResult>(kOrigin, 0); }},
        {"zdfb_tips", showDungeon},
        {"PetJinhuaOK",
         [] {
             tips::show<PetJinhuaOK>(kOrigin)->initDataView({102, 30, 2, 5, 3, 1});
         }},
        {"PetJinhuaOK-star",
         [] {
             tips::show<PetJinhuaOK>(kOrigin)->initDataView({102, 30, 2, 1, 2, 2});
         }},
        {"PetUnlock", [] { tips::show<PetUnlock>(kOrigin, PetUnlock::Data{.tag = 102}); }},
        {"PetUnlock-owned", [] { tips::show<PetUnlock>(kOrigin, PetUnlock::Data{.tag = 212, .qua = 3, .count = 20}); }},
        {"PetSkillTips",
         [] {
             tips::show<PetSkillTips>(kTouch)->initDataView(Value::table(
                 {{"name", "横扫千军"}, {"level", "3级"}, {"desc", "连续攻击目标三次，之后休息一个回合。"}}));
         }},
    };
}

void showEveryNotice() {
    layer().showNoticeMsg("银两不足");
    layer().showNoticeMsg("获得#green高级洗髓丹</color>×2");
    layer().showNoticeMsg(kBroadcast);
    layer().showNoticeMsg_1("获得经验 #yellow12000");
    layer().showNoticeMsg_1("获得银两 #yellow800");
}

void showBroadcasts() {
    layer().showMoveingLeftGlobalNoticeMsg(kBroadcast);
    layer().showMoveingLeftEffectGlobalNoticeMsg(kBroadcast);
}

struct Notice {
    const char* name;
    std::function<void()> show;
    double shotAfter, goneAfter;
};
const Notice kNotices[] = {
    {"messages", showEveryNotice, 0.6, 3},
    {"broadcasts", showBroadcasts, 7.5, 14},
    {"bottom-bar", [] { layer().showMoveingNoticeMsg(kBroadcast); }, 1.5, 2},
    {"banner", [] { layer().showMoveingRightNoticeMsg("ui/tips/new_pet.png"); }, 0.5, 3},
    {"task-finished", [] { layer().showTaskFinish(); }, 0.6, 3},
    {"level-up", [] { layer().showMyLevelUp(); }, 0.6, 3},
    {"level-up-sprite", [] { layer().showLvlUp(); }, 0.5, 3},
    {"event", [] { layer().showHuoDongYiEffect(); }, 0.6, 4},
    {"event-second", [] { layer().showHuoDongYiEffect(111496); }, 0.6, 4},
    {"red-envelope", [] { layer().showHongBaoEffect(); }, 0.6, 4},
    {"new-function", [] { layer().showOpenBtn("btnPet", "home/row/btnPet.png", 1); }, 0.5, 2},
    {"new-skill", [] { layer().showSkillBtn(10202); }, 0.2, 1},
    {"power", [] { DegreeTips::getInstance().showByDegree(128000, 134600); }, 1.3, 2},
    {"waiting", [] { layer().showWaitEnterGame()->after(1, [] { layer().removeWaitEnterGame(); }); }, 0.3, 1},
};

size_t nodesShown() {
    size_t count = layer().childCount();
    for (const Node* subLayer : layer().children()) count += subLayer->childCount();
    return count;
}

// What scrolls is passed over.
void expectTextsWithin(const Rect& frame, const Node& node) {
    if (!node.isVisible() || node.isClipping()) return;
    if (const auto* widget = dynamic_cast<const Widget*>(&node); widget && !widget->text().empty()) {
        const Rect box = node.worldBox();
        EXPECT_TRUE(frame.contains({box.x, box.y}) && frame.contains({box.x + box.width, box.y + box.height}))
            << "sticks out: " << widget->text();
    }
    for (const Node* child : node.children()) expectTextsWithin(frame, *child);
}

TEST(EveryTip, OpensDrawsAndCloses) {
    InWorld game({.draw = true});
    game.wait(kGreetingSeconds);
    Samples samples = unitSamples();
    for (const std::string& name : tips::unitNames()) samples.try_emplace(name, [name] { tips::show(name); });
    for (const auto& [name, show] : samples) {
        SCOPED_TRACE(name);
        show();
        game.wait(0.6);
        const Weak<BaseTip> tip = tips::getCurShowTips();
        ASSERT_TRUE(tip);
        expectTextsWithin(tip->uilayout()->worldBox(), *tip);
        game.shot("tips/" + name);
        tips::close();
        game.frames(2);
        EXPECT_FALSE(tip) << "the closed tip is still held";
    }
    EXPECT_THAT(TextureCache::missingImages(), testing::IsEmpty());
}

TEST(EveryTip, NoticesAndEffectsDrawAndLeaveNothingBehind) {
    InWorld game({.draw = true});
    game.wait(kGreetingSeconds);
    const size_t idle = nodesShown();
    for (const Notice& notice : kNotices) {
        SCOPED_TRACE(notice.name);
        notice.show();
        game.wait(notice.shotAfter);
        EXPECT_GT(nodesShown(), idle);
        game.shot(valueToString("tips/notice-", notice.name));
        game.wait(notice.goneAfter);
        EXPECT_EQ(nodesShown(), idle);
    }
    RepairDialog::events().wanted();
    RepairDialog::events().changed("修复完成，请重新启动游戏（3）", true);
    game.shot("tips/repair");
    EXPECT_THAT(TextureCache::missingImages(), testing::IsEmpty());
}

class ToldInAScene : public StoryFixture {
protected:
    // At most 6 s: the others wait for a touch.
    double secondsLeft(size_t idle) {
        int frames = 0;
        for (; frames < 10 || (frames < 180 && (tips::getCurShowTips() || nodesShown() > idle)); ++frames)
            game.frames();
        tips::close();
        layer().clearMoveingLeftGlobalNoticeMsg();
        layer().clearMoveingLeftEffectGlobalNoticeMsg();
        return frames / 30.;
    }
};

TEST_F(ToldInAScene, StandsAfterItAsLongAsWithoutOne) {
    Samples samples = unitSamples();
    for (const Notice& notice : kNotices) samples.emplace(notice.name, notice.show);
    for (const bool yes : {true, false}) {
        const CountDownConfirm question{.text = kQuestion, .ret_fn = "answer", .time = 3, .choose = yes};
        samples.emplace(valueToString("question-", yes), [=] { layer().showAlertByCountDown(question); });
        samples.emplace(valueToString("question-single-", yes), [=] { layer().showAlertByCountDown_3(question); });
    }
    game.wait(kGreetingSeconds);
    const size_t idle = nodesShown();
    size_t answers = 0;
    for (const auto& [name, show] : samples) {
        SCOPED_TRACE(name);
        game.wait(0.6);  // for as long news waits after the tip before
        show();
        const double usual = secondsLeft(idle);
        game.frames(3);  // for an answer
        answers = game.server.receivedScripts("answer").size();
        ASSERT_TRUE(playSteps(R"({"action": "delay", "actor": "stage", "delay": 600})"));
        show();
        game.wait(10);
        EXPECT_EQ(game.server.receivedScripts("answer").size(), answers) << "answered unseen";
        stage::finish();
        EXPECT_NEAR(secondsLeft(idle), usual, 0.2);
    }
    EXPECT_GT(answers, 0u);
}

}  // namespace
}  // namespace vuro
