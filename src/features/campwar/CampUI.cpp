#include "features/campwar/CampUI.h"

#include <algorithm>
#include <utility>

#include "config/combat/generals/StarGeneralConf.h"
#include "core/func/Times.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "features/battle/results/CampData.h"
#include "features/campwar/CampRanking.h"
#include "model/activities/Activities.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/cells/PetGrid.h"
#include "ui/kit/Seconds.h"
#include "ui/kit/Tween.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "ui/text/PlayerStatus.h"

namespace vuro {

namespace {

constexpr int kRankPeriod = 30, kMatchingStatus = 4, kSquadSize = 6, kSquadColumns = 3, kFirstPetId = 100;
constexpr float kBarWidth = 320, kShortestBar = 45, kBarHeight = 36, kCellScale = 0.75f;

CampWar& war() { return CampWar::getInstance(); }

// False when nothing is known of the object.
bool drawFighter(PetGrid& cell, int64_t oid) {
    const OwnPlayer& me = OwnPlayer::getInstance();
    const PetRecord* record = oid > 0 ? ObjInfoData::getInstance().getInfoByOid(oid) : nullptr;
    if (!record) return false;
    if (record->type == PetRecord::kStarGeneralType) {
        if (const StarGeneralRow* general = StarGeneralConf::getInfoByIndex(record->id)) cell.setBodyId(general->shape);
        cell.setLv(me.getSelfLevel());
    } else if (oid == me.oid()) {
        cell.setBodyId(me.body());
        cell.setLv(me.getSelfLevel());
    } else {
        record->id < kFirstPetId ? cell.setBodyId(record->id) : cell.setIcon(record->id);
        cell.setLv(record->level.value_or(0));
    }
    return true;
}

void addMark(Node& cell, std::string_view image, std::string name) {
    cell.add(make<ImageView>(image), 1, std::move(name))->setPosition(cell.size().center());
}

}  // namespace

CampUI::CampUI() : Page("CampUI") {
    setReopenedAfterFight();
    setLayout("GroupUI");
    addLayoutPart({.jsn = "GroupMain"});
    button("battleArrBtn", [this] { editLineUp(); });
    button("matchBtn", [] { CampWar::requestMatch(war().state == CampWar::kIdle); });
    button("descBtn", [] { UIManager::showUI("CampRuleUI"); });
    button("autoJoinBtn", [] {
        if (needsNoFight("战斗中无法操作")) war().setAutoJoin(!war().isAutoJoin, true);
    });
}

void CampUI::showSample() {
    sampleSeconds_ = 1500;
    war().updateMyInfo(Value::table({{"rk", 4}, {"sc", 640}, {"wc", 6}, {"fc", 10}, {"cb", 2}, {"cp", 1}}));
    war().updateRankListData(sampleCampRanks());
    Show();
}

void CampUI::AfterCreate() {
    const int64_t seconds =
        std::max(Activities::getActivityLeftTimeById(Activities::kCampWar), std::exchange(sampleSeconds_, 0));
    if (seconds <= 0) return Close();
    countDown(seconds);

    Widget& glow = get("battleGlowBtn");
    glow.setVisible(!std::exchange(battleGlowBtn, true));
    if (glow.isVisible()) Tween::fadeTo(glow, {&glow});

    watch(war().stateChanged, [this] { drawState(); });
    watch(war().ownChanged, [this] { drawOwn(); });
    watch(war().ranksChanged, [this] { drawRanks(); });
    watch(CampData::getInstance().changed, [this] { updateBattleArrInfo(); });
    watch(war().idleTicked,
          [this](int left) { setText("cdTxt", left > 0 && war().state == CampWar::kIdle ? Value(left) : ""); });
    drawState();
    drawOwn();
    drawRanks();
}

void CampUI::countDown(int64_t seconds) {
    const auto write = [this](int64_t left) { setText("leftTimeTxt", "剩余时间：" + Func::second2Src(double(left))); };
    const auto periodsIn = [](int64_t left) { return (left + kRankPeriod - 1) / kRankPeriod; };
    write(seconds);
    everySecond(get("leftTimeTxt"), [=, this, before = seconds](int64_t passed) mutable {
        const int64_t left = std::max<int64_t>(seconds - passed, 0);
        if (periodsIn(left) < periodsIn(std::exchange(before, left))) NetSendScript("cw_rank");
        write(left);
        if (left == 0) Close();
        return left > 0;
    });
}

void CampUI::drawState() {
    const bool idle = war().state == CampWar::kIdle;
    setText("cdTxt", "");
    setText("matchTimeTxt", idle && war().isOn ? "60秒不操作自动匹配" : "");
    setText("startBtnLabel_0", idle ? "开始匹配" : "取消匹配");
    get<Button>("battleArrBtn").setImage(idle ? "godui/base/B_btn01_0.png" : "godui/base/B_btn01_2.png");
    Widget& label = get("matchTimeTxt");
    label.removeChildren();
    if (idle) return;
    PlayerStatus* status = label.add(make<PlayerStatus>());
    status->createImg(kMatchingStatus);
    status->setPosition(label.size().center());
    get("battleGlowBtn").setVisible(false);
}

void CampUI::drawOwn() {
    get("join").setVisible(war().isAutoJoin);
    const OwnCampRecord own = war().own.value_or(OwnCampRecord());
    setText("rankTxt", own.rank == 0 ? Value("未上榜") : Value(own.rank));
    setText("nameTxt", OwnPlayer::getInstance().name());
    setText("scoreTxt", own.score);
    setText("winTxt", valueToString(own.wins, "/", own.battles));
    setText("cWinTxt", valueToString("当前连胜:", own.streak));
    setText("rewardTxt", valueToString("累计银两奖励:", own.money, " 金币奖励:", own.gold));
    ImageView& mark = get<ImageView>("myCampIcon");
    mark.setVisible(!campMarkOf(own.camp).empty() && mark.load(campMarkOf(own.camp)));
    updateBattleArrInfo();
}

void CampUI::drawRanks() {
    const auto& camps = war().rankListData;
    if (camps.empty()) return;
    drawCamp("left", "商", camps[0], camps[0].score > camps[1].score);
    drawCamp("right", "周", camps[1], camps[1].score > camps[0].score);
    showCampRanking(get("rankListLeft"), get("PanelUnit"), camps[0].rows);
    showCampRanking(get("rankListRight"), get("PanelUnit"), camps[1].rows);
}

void CampUI::drawCamp(const std::string& side, std::string_view campName, const CampStanding& standing, bool leads) {
    Widget& light = get(side + "Camp_light");
    Tween::fadeTo(light);
    light.setOpacity(0);
    if (leads) Tween::fadeTo(light, {&light});
    setText(side + "ScoreTxt", valueToString(standing.score, "/", Activities::kCampScoreTarget));
    setText(side + "CountTxt", valueToString(campName, "(", standing.present, "/", standing.members, "人)"));
    Widget& bar = get(side + "Bar");
    bar.setVisible(standing.score > 0);
    bar.setSize({std::clamp(float(standing.score) / Activities::kCampScoreTarget * kBarWidth, kShortestBar, kBarWidth),
                 kBarHeight});
}

void CampUI::updateBattleArrInfo() {
    Widget& panel = get("fightPetPanel");
    panel.removeChildren();
    std::vector<int64_t> squad = war().own ? war().own->fightList : std::vector<int64_t>();
    squad.resize(kSquadSize);
    const Size pitch{panel.width() / kSquadColumns, panel.height() / 2};
    for (int slot = 0; slot < kSquadSize; ++slot) {
        PetGrid& cell = *panel.add(PetGrid::createMS(0), 0, valueToString("squad", slot + 1));
        const int column = slot % kSquadColumns, row = slot / kSquadColumns;
        cell.setScale(kCellScale);
        cell.setPosition(pitch.width * (float(column) + 0.5f), pitch.height * (1.5f - float(row)));
        cell.setIcon(0);
        cell.onClick([this] { editLineUp(); });
        if (!drawFighter(cell, squad[slot])) {
            addMark(cell, "newui/fightactivity/zi5.png", "add");
            continue;
        }
        const double health = CampData::getInstance().getPetHpPercentByPetId(squad[slot]);
        cell.setHpBar(float(health));
        if (health <= 0) addMark(cell, "newui/starGeneral/icon_dead.png", "dead");
    }
}

void CampUI::editLineUp() {
    if (war().state == CampWar::kMatching) return tell("正在匹配中，无法调整阵容");
    NetSendScript("cw_petsave");
    UIManager::callUIFunction("CampFightList", "ShowDataUI");
}

}  // namespace vuro
