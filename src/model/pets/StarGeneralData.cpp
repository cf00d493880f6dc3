/*
 * Holds the star generals by index, together with their numbered line-ups and the contest records.
 * The whole list also feeds each record to PetInfoData, which makes the generals fighters like the
 * pets; later changes to single records stay here. From the records and the line-up chosen by
 * `currId` it works out whether a usable general could still be put in, and tells listeners of the
 * reminder.
 */
#include "model/pets/StarGeneralData.h"

#include <algorithm>

#include "base/Log.h"
#include "core/func/Times.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"

namespace vuro {
namespace {

// A key that is sent again has its record replaced whole; keys not sent keep theirs.
void mergeInto(Value& held, const Value& records) {
    for (const auto& [key, record] : records.entries()) held.set(key, record);
}

}  // namespace

std::optional<StarGeneralRecord> StarGeneralRecord::from(const Value& fields) {
    const auto index = fields["index"].maybeInt();
    if (!index) {
        cclog("StarGeneralData: a record without an index is dropped");
        return std::nullopt;
    }
    // Designated initializers must follow the order in which the members are declared. `id` and
    // `level` stay 0 here and are filled in by initAll().
    StarGeneralRecord record{.index = *index,
                             .oid = fields["oid"].toInt64(),
                             .free_type = fields["free_type"].toInt(),
                             .endtime = fields["endtime"].toInt64()};
    for (const Value& value : fields["attr"].items()) record.attr.push_back(value.toNumber());
    return record;
}

bool StarGeneralRecord::isUsable() const {
    // kForGood is -1 and would fail the comparison with the time, so it needs its own test.
    // kLocked is 0 and fails both.
    return free_type == 1 || free_type == 2 || endtime == kForGood || endtime > Func::getCurServerTime();
}

StarGeneralData& StarGeneralData::getInstance() {
    static StarGeneralData instance;
    return instance;
}

void StarGeneralData::reset() {
    data_.clear();
    fightList_.clear();
    enhanceInfo_ = talentInfo_ = Value::table();
    currId = 1;
}

void StarGeneralData::initAll(const Value& records) {
    for (auto [key, fields] : records.entries()) {
        auto record = StarGeneralRecord::from(fields);
        if (!record) continue;
        record->id = record->index;
        // The message has neither id nor level in the form PetInfoData needs: the index serves as
        // the id, and the general takes the player's present level.
        record->level = OwnPlayer::getInstance().getSelfLevel();
        // Stored before addPetInfo(), whose signal may make listeners look the general up here.
        data_[record->index] = *record;
        PetInfoData::getInstance().addPetInfo(fields.set("id", record->id).set("level", record->level));
    }
}

void StarGeneralData::modifyData(const Value& fields) {
    const auto record = StarGeneralRecord::from(fields);
    if (!record) return;
    // Replaces the whole record, or adds it if the index is new. PetInfoData isn't told.
    data_[record->index] = *record;
}

const StarGeneralRecord* StarGeneralData::getInfoByIndex(int index) const {
    const auto found = data_.find(index);
    return found == data_.end() ? nullptr : &found->second;
}

int64_t StarGeneralData::getOidByIndex(int index) const {
    const StarGeneralRecord* record = getInfoByIndex(index);
    return record ? record->oid : 0;
}

int StarGeneralData::getIndexByOid(int64_t oid) const {
    for (const auto& [index, record] : data_) {
        // Records that came without an oid hold 0, so a search for 0 must not match them.
        if (oid != 0 && record.oid == oid) return index;
    }
    return 0;
}

std::vector<double> StarGeneralData::getSSAttr(int index, int first, int count) const {
    std::vector<double> values;
    if (const StarGeneralRecord* record = getInfoByIndex(index)) {
        // Positions outside the list are left out, so fewer than `count` values may come back.
        // With three attributes, first 2 and count 3 give positions 2 and 3. First 0 and count 2
        // give only position 1, since position 0 uses up one of the two.
        for (int at = std::max(first, 1); at - first < count && at <= std::ssize(record->attr); ++at)
            values.push_back(record->attr[at - 1]);
    }
    return values;
}

void StarGeneralData::setEnhanceInfo(const Value& records) { mergeInto(enhanceInfo_, records); }

void StarGeneralData::setTalentInfo(const Value& records) { mergeInto(talentInfo_, records); }

void StarGeneralData::setFightList(const Value& lineups) {
    // The message stands for all line-ups, so numbers that it lacks are forgotten.
    fightList_.clear();
    for (const auto& [number, fields] : lineups.entries()) {
        Line& line = fightList_[number.toInt()];
        line.lineup_id = fields["lineup_id"].toInt();
        // Places count from 1 in the message, hence the increment before the lookup.
        for (int place = 0; int& index : line.lineup) index = fields["lineup"][++place].toInt();
    }
}

// An unknown number gives a line with id 0 and four empty places, so the getters built on it need
// no check of their own.
StarGeneralData::Line StarGeneralData::line(int number) const {
    const auto found = fightList_.find(number);
    return found == fightList_.end() ? Line() : found->second;
}

int StarGeneralData::getFightLine(int number) const { return line(number).lineup_id; }

StarGeneralData::LineUp StarGeneralData::getFightList(int number) const { return line(number).lineup; }

bool StarGeneralData::checkInFightList(int index, int number) const {
    // Index 0 marks an empty place and is never "in" the line-up.
    return index != 0 && std::ranges::count(getFightList(number), index) > 0;
}

bool StarGeneralData::checkIsAllFight() const {
    size_t usable = 0, fighting = 0;
    for (const auto& [index, record] : data_) {
        usable += record.isUsable();
        fighting += checkInFightList(index, currId);
    }
    // No more can fight than there are usable generals or places. With 3 usable and 2 fighting, 2
    // >= 3 fails and one could be added; with 6 usable and 4 fighting, 4 >= 4 holds. With none
    // usable, 0 >= 0 holds and nothing is reminded of.
    return fighting >= std::min(usable, LineUp().size());
}

bool StarGeneralData::checkPetUpdateRemind() {
    const bool wanted = !checkIsAllFight();
    // Raised on each call, even when the answer is the same as before.
    reminded(wanted);
    return wanted;
}

}  // namespace vuro
