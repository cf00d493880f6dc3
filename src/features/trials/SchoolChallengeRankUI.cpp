#include "features/trials/SchoolChallengeRankUI.h"

#include "base/Find.h"
#include "config/combat/PetsConf.h"
#include "core/func/KeyedRows.h"
#include "engine/widget/ImageView.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/RoleHead.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr int kMedals = 3;

std::string secToStr(int64_t seconds) { return valueToString(seconds / 60, "分", seconds % 60, "秒"); }

}  // namespace

void SchoolChallengeRankUI::showWith(const Value& reply) {
    Show();
    setData(reply);
}

void SchoolChallengeRankUI::showSample() {
    Value rows = Value::list();
    for (int body = 0; const auto& [name, time] : {std::pair{"司徒青崖", 50},
                                                   {"柳疏桐", 60},
                                                   {"燕归迟", 60},
                                                   {"慕容听雪", 70},
                                                   {"乾元山金光洞太乙真人门下", 125}})
        rows.append(Value::list({name, ++body, 60, time, 14'000 - 20 * time}));
    const Value key = Value::table({{"name", 0}, {"body", 1}, {"level", 2}, {"time", 3}, {"degree", 4}});
    showWith(Value::table({{"key", key}, {"value", rows}}));
}

void SchoolChallengeRankUI::setData(const Value& reply) {
    if (!IsShow()) return;
    Widget &panel = get("layer"), &unit = get("PanelUnit");
    panel.removeChildren();
    records_.clear();
    for (const Value& row : Func::parseValueByKey(reply["key"], reply["value"])) {
        const int64_t time = row["time"].toInt64();
        const int rank =
            !records_.empty() && records_.back().time == time ? records_.back().rank : int(records_.size()) + 1;
        records_.push_back({rank, row["name"].toText(), row["body"].toInt(), row["level"].toInt(), time,
                            row["degree"].toInt64(), OwnPlayer::getInstance().isIn(row)});
    }
    setMyInfo(findEntry(records_, true, &Record::isOwn));
    InitGrid(panel, &records_, unit, [this](Widget& cell, int index) { createCell(cell, records_[index]); });
}

void SchoolChallengeRankUI::setMyInfo(const Record* own) {
    for (const char* label : {"rankTxt", "timeTxt"}) get(label).setVisible(own != nullptr);
    if (!own) return;
    setText("rankTxt", valueToString("我的排名:", own->rank));
    setText("timeTxt", "时间:" + secToStr(own->time));
}

void SchoolChallengeRankUI::createCell(Widget& cell, const Record& record) {
    cell.setVisible(true);
    ImageView &medal = *cell.find<ImageView>("rankImg"), &type = *cell.find<ImageView>("petType");
    medal.setVisible(record.rank <= kMedals && medal.load(valueToString("newui/fightactivity/", record.rank, ".png")));
    const PetRow* row = PetsConf::getPetsDataByPetId(record.body);
    type.setVisible(row && type.load(valueToString("godui/pet/petType", row->petType, ".png")));
    RoleHead::create(cell.find<ImageView>("headImg"), record.body);
    cell.find<Widget>("rankingLabelImg")->setText(record.rank <= kMedals ? "" : valueToString(record.rank));
    cell.find<Widget>("playerNameLabel")->setText(record.name);
    cell.find<Widget>("lvTxt")->setText(valueToString(record.level, "级"));
    cell.find<Widget>("winCntLabel")->setText(secToStr(record.time));
    cell.find<Widget>("scoreLabel")->setText(valueToString(record.degree));
}

}  // namespace vuro
