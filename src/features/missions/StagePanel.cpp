#include "features/missions/StagePanel.h"

#include "config/names/Vocabulary.h"
#include "config/shop/VipConf.h"
#include "config/tasks/ChapterConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Panel.h"
#include "features/bag/parts/ItemSlot.h"
#include "features/purchase/Purchase.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/MissionData.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"

namespace vuro {
namespace {

constexpr int kOverHost = 100, kFirstKillPlaces = 3;
constexpr float kItemSize = 66, kItemPitch = 74;
constexpr size_t kMostItems = 6;

void showItems(Widget& row, const std::map<int, int64_t>& counts) {
    for (const auto& [id, count] : counts) {
        const Ref<ItemGrid> cell = Func::createItemGridByData(Value::table({{"1", id}, {"3", count}}), kItemSize);
        if (!cell || row.childCount() == kMostItems) continue;
        cell->setAnchor({0.5f, 0.5f});
        cell->setPosition(kItemPitch * float(row.childCount()) + kItemSize / 2, row.height() / 2);
        row.add(cell)->showTips();
    }
}

void addItems(std::map<int, int64_t>& counts, const Value& items) {
    for (const Value& item : items.items()) counts[item["1"].toInt()] += item["3"].toInt();
}

// A row's name is "chapter·stage", with "(精英)" behind an elite one.
std::string titleOf(const MissionRow& row) {
    constexpr std::string_view kDot = "·";
    std::string_view name = row.name.view();
    if (const size_t dot = name.find(kDot); dot != name.npos) name.remove_prefix(dot + kDot.size());
    return std::string(name.substr(0, name.find('(')));
}

bool isPlain(const MissionRow& row) { return Func::judgeMissionType(row.mtype) == g_MISSION_NORMAL; }

// A plain stage has no picture, and shows the boss to whom it leads.
int pictureOf(const MissionRow& row) {
    const MissionRow* next = MissionEntryConf::getDataByIndex(row.index + 1);
    return next && isPlain(row) ? pictureOf(*next) : row.shape;
}

int sweepsOffered(int mission) {
    const int left = MissionData::getLeftCountById(mission);
    return left == MissionData::kNoLimit ? ChapterConf::kMostSweeps : std::clamp(left, 1, ChapterConf::kMostSweeps);
}

}  // namespace

StagePanel* StagePanel::over(Node& host, int mission, std::function<void()> onClose) {
    const MissionRow* row = MissionEntryConf::getDataByIndex(mission);
    if (!row) return nullptr;
    StagePanel* panel = host.add(make<StagePanel>(), kOverHost, "stagePanel");
    panel->missionIndex = mission;
    panel->row_ = row;
    panel->setAnchor({});
    panel->setSize(host.size());
    panel->addPopUp("StagePanel");

    onTap(panel->part("btnBack"), std::move(onClose));
    onTap(panel->part("btnFight"), [panel] { panel->fight(); });
    onTap(panel->part("btnSweep"), [panel] { panel->sweep(1); });
    onTap(panel->part("btnSweepMany"), [panel, mission] { panel->sweep(sweepsOffered(mission)); });

    panel->part("windowTitle").setText(titleOf(*row));
    panel->part("txtDesc").setText(std::string(row->desc));
    panel->part("txtGains")
        .setText(valueToString("经验 ", row->expAt(OwnPlayer::getInstance().getSelfLevel()), "　银两 ", row->money));
    panel->find<ImageView>("imgFoe")->load(valueToString("newui/mission/key_stages/stage-", pictureOf(*row), ".png"));
    std::map<int, int64_t> drops;
    for (const auto& [id, count] : row->rewards) drops[id] += count;
    showItems(panel->part("drops"), drops);

    panel->hold(MissionData::events().rowsChanged.subscribe([panel] { panel->updateViewByServer(); }));
    panel->updateViewByServer();
    panel->part("firstKills").setVisible(!isPlain(*row));  // only a boss has them
    MissionData::getFirstKillList(mission);
    return panel;
}

// In the middle, over a veil that keeps touches from what lies below. Answers the veil.
Node& StagePanel::addPopUp(std::string_view layout) {
    Panel* veil = add(make<Panel>(size(), Color{0, 0, 0, 120}));
    veil->setTouchEnabled(true);
    Node* box = veil->add(loadLayout(layout));
    box->setAnchor({0.5f, 0.5f});
    box->setPosition(size().center());
    if (Widget* done = box->find<Widget>("btnDone")) onTap(*done, [veil] { veil->remove(); });
    return *veil;
}

void StagePanel::updateViewByServer() {
    const int stars = MissionData::getStarById(missionIndex), left = MissionData::getLeftCountById(missionIndex);
    for (int star = 1; star <= 3; ++star) {
        Widget& sign = part(valueToString("star", star));
        sign.setVisible(!isPlain(*row_));  // only a boss's stars count for the chapter
        sign.setTint(star <= stars ? kWhite : Color{90, 90, 90});
    }
    part("txtTimes")
        .setText(left == MissionData::kNoLimit ? "今日次数：不限"
                                               : valueToString("今日次数：", left, "/", row_->times));
    const int64_t tickets = BackpackData::getCountByItemId(kSweepTicket);
    part("txtEnergy")
        .setText(valueToString(MissionData::find(missionIndex)->side == g_MISSION_INDEX_ELITE ? "精英关卡　" : "",
                               "消耗体力：", row_->energy, tickets > 0 ? valueToString("　扫荡券：", tickets) : ""));
    part("btnSweepMany").setText(valueToString("扫荡", sweepsOffered(missionIndex), "次"));
    part("btnFight").setBright(left != 0);
    for (const char* sweep : {"btnSweep", "btnSweepMany"}) part(sweep).setBright(left != 0 && stars >= 3);
}

void StagePanel::fight() {
    if (MissionData::getLeftCountById(missionIndex) == 0) return offerMoreTimes();
    const auto [chapter, side, position] = *MissionData::find(missionIndex);
    if (!position) return MissionData::sc2s_mission_fight_hide(chapter, side == g_MISSION_INDEX_NORMAL ? 1 : 2);
    side == g_MISSION_INDEX_NORMAL ? MissionData::sc2s_mission_fight(chapter, *position)
                                   : MissionData::sc2s_mission_fight_elite(chapter, *position);
}

void StagePanel::sweep(int times) {
    if (MissionData::getStarById(missionIndex) < 3)
        return tell(isPlain(*row_) ? "通关后才能扫荡" : "三星通关后才能扫荡");
    if (MissionData::getLeftCountById(missionIndex) == 0) return offerMoreTimes();
    MissionData::c2s_missionSweep(missionIndex, times);
}

void StagePanel::offerMoreTimes() {
    const int bought = MissionData::getBuyCountById(missionIndex), price = ChapterConf::priceOfMoreTimes(bought);
    const int vip = OwnPlayer::getInstance().mMeInfo.mVip;
    if (const std::string objection = VipConf::objectionToBuying(VIP_ELITE_RESET, vip, bought); !objection.empty())
        return tell(objection);
    if (price > OwnPlayer::getInstance().getSelfGold()) return Purchase::offerRecharge();
    TipsLayer::Instance().showWarning(valueToString("今日次数已用完，是否花费", price, "元宝重置？"),
                                      [id = missionIndex] {
                                          MissionData::c2s_missionBuyTimes(Value::table({{"id", id}}));
                                      });
}

void StagePanel::showSweepResult(const Value& result) {
    int sweeps = 0;
    int64_t exp = 0, money = 0;
    std::map<int, int64_t> items, extra;
    for (const auto& [key, gains] : result.entries()) {
        if (!key.maybeInt()) continue;
        ++sweeps;
        exp += gains["exp"].toInt();
        money += gains["money"].toInt();
        addItems(items, gains["rewards"]);
    }
    addItems(extra, result["extraReward"]);

    const Node& view = addPopUp("SweepUI");
    view.find<Widget>("txtSwept")->setText(valueToString("扫荡", sweeps, "次　经验 +", exp, "　银两 +", money));
    showItems(*view.find<Widget>("sweptItems"), items);
    showItems(*view.find<Widget>("extraItems"), extra);
    view.find("extra")->setVisible(!extra.empty());
}

void StagePanel::setShouShaInfo(const Value& firstKills) {
    if (firstKills["id"].toInt() != missionIndex) return;
    part("txtNoFirstKill").setVisible(firstKills["list"].length() == 0);
    for (int place = 1; place <= kFirstKillPlaces; ++place) {
        const Value& kill = firstKills["list"][place];
        Widget& name = part(valueToString("btnFirstKill", place));
        name.setVisible(kill.isTable());
        name.setText(kill["name"].toText());
        onTap(name, [id = missionIndex, job = kill["jobid"].toInt()] { MissionData::getFirstKillInfo(id, job); });
    }
}

void StagePanel::showShouShaPlayerInfo(const Value& firstKill) {
    const Node& view = addPopUp("ShouShaPlayerInfo");
    view.find<Widget>("txtKiller")->setText(valueToString(firstKill["name"], "　", firstKill["level"].toInt(), "级"));
    view.find<Widget>("txtRounds")->setText(valueToString("用了", firstKill["rounds"].toInt(), "回合"));
    onTap(*view.find<Widget>("btnVideo"),
          [id = missionIndex, job = firstKill["jobid"].toInt()] { MissionData::missionVideo(id, job); });
}

}  // namespace vuro
