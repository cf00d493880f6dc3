/*
 * Keeps the records of world objects by oid and rates pets by their aptitudes. Updates are merged
 * into a record, or replace it, and then announced through `changed`; the first attributes of pets
 * lie in a second map, which is filled separately and without a signal. The rating needs no stored
 * state: getPetScore sets each aptitude against the greatest value in the pet's row, and gradeOf
 * turns the sum into a grade.
 */
#include "model/pets/ObjInfoData.h"

#include <utility>

#include "base/Log.h"
#include "config/combat/PetsConf.h"

namespace vuro {
namespace {

constexpr std::pair<int, int> kDefaultRange = {900, 1000};
constexpr double kFullPart = 1000, kGreatestPart = 1150;

constexpr std::pair<double, ObjInfoData::Grade> kGrades[] = {
    {4950, {3, "绝世无双", "res/godui/pet/icon_pingjiajin.png"}},
    {4870, {2, "天赋异禀", "res/godui/pet/icon_pingjiazi.png"}},
    {4750, {1, "灵心慧性", "res/godui/pet/icon_pingjialan.png"}},
};
constexpr ObjInfoData::Grade kPlainGrade{0, "资质平平", "res/godui/pet/icon_pingjialv.png"};

// Searches the aptitude table by whichever text field is given. The result points into that
// constant table, or is null for an unknown value.
const ObjInfoData::ZiZhi* aptitudeBy(std::string_view ObjInfoData::ZiZhi::*field, std::string_view value) {
    const auto found = std::ranges::find(ObjInfoData::ziZhi, value, field);
    return found == std::end(ObjInfoData::ziZhi) ? nullptr : found;
}

}  // namespace

ObjInfoData& ObjInfoData::getInstance() {
    static ObjInfoData instance;
    return instance;
}

void ObjInfoData::addObjInfo(const Value& record, bool replace) {
    const auto oid = record["oid"].maybeInt64();
    if (!oid) return cclog("ObjInfoData: a record without an oid is dropped");
    pushInfoByOid(*oid, record, replace);
}

void ObjInfoData::pushInfoByOid(int64_t oid, const Value& fields, bool replace) {
    // Creates the record if there is none, so even a push without fields makes the oid known.
    PetRecord& record = data_[oid];
    if (replace) record = {};
    record.merge(fields);
    // Set after the clearing and merging, either of which could leave another oid in the record.
    // The signal comes last so that listeners find the finished record.
    record.oid = oid;
    changed(oid);
}

const PetRecord* ObjInfoData::getInfoByOid(int64_t oid) const {
    const auto found = data_.find(oid);
    return found == data_.end() ? nullptr : &found->second;
}

// Sends no signal, and pointers got from getInfoByOid or getPetUsePotential are invalid
// afterwards.
void ObjInfoData::ClearDada() {
    data_.clear();
    petUsePotential_.clear();
}

void ObjInfoData::setPetUsePotential(const Value& record) {
    if (const auto oid = record["oid"].maybeInt64()) {
        // The values are assigned by position, so they must keep the order of the struct's
        // members, which differs from that of the aptitude table.
        petUsePotential_[*oid] = {record["LI"].toInt(), record["TI"].toInt(), record["MIN"].toInt(),
                                  record["NAI"].toInt(), record["XIN"].toInt()};
    }
}

const ObjInfoData::Potential* ObjInfoData::getPetUsePotential(int64_t oid) const {
    const auto found = petUsePotential_.find(oid);
    return found == petUsePotential_.end() ? nullptr : &found->second;
}

const ObjInfoData::ZiZhi* ObjInfoData::AttrziZhi(std::string_view attribute) {
    return aptitudeBy(&ZiZhi::ziZhiAttrKey, attribute);
}

std::pair<int, int> ObjInfoData::getZiZhiRange(const PetRow* row, std::string_view key) {
    const ZiZhi* aptitude = aptitudeBy(&ZiZhi::ziZhiKey, key);
    if (!row || !aptitude) return kDefaultRange;
    return {row->firstAttrFactorMin.entry(aptitude->ziZhiRangeKey),
            row->firstAttrFactorMax.entry(aptitude->ziZhiRangeKey)};
}

double ObjInfoData::getPetScore(int petId, const PetRecord* record) {
    const PetRow* row = PetsConf::getPetsDataByPetId(petId);
    if (!row || !record) return 0;
    double score = 0;
    for (const ZiZhi& aptitude : ziZhi) {
        const int most = getZiZhiRange(row, aptitude.ziZhiKey).second;
        // An aptitude at the row's greatest value gives 1000: 1200 of 1500 gives 800, while 1900
        // of 1500 would give 1266 and is capped at 1150. Five aptitudes thus reach 5750 at most. A
        // greatest value of 0 or less is replaced by 1000, which avoids the division by zero and
        // lets the number count as it is.
        score += std::min(record->number(aptitude.ziZhiKey) * kFullPart / (most > 0 ? most : kFullPart), kGreatestPart);
    }
    return score;
}

ObjInfoData::Grade ObjInfoData::gradeOf(double score) {
    // The first threshold reached wins, so kGrades must stay sorted from high to low. A score of
    // 4900 misses 4950 and gets grade 2; exactly 4950 gets grade 3.
    for (const auto& [least, grade] : kGrades) {
        if (score >= least) return grade;
    }
    return kPlainGrade;
}

ObjInfoData::Grade ObjInfoData::getScoreLevel(int64_t oid) const {
    const PetRecord* record = getInfoByOid(oid);
    // An unknown oid scores 0 and so gets the plain grade.
    return gradeOf(record ? getPetScore(record->id, record) : 0);
}

int ObjInfoData::countBreakthroughs(const PetRow& row, const PetRecord& record) {
    return int(std::ranges::count_if(ziZhi, [&](const ZiZhi& aptitude) {
        // An aptitude beyond the end of the row's list isn't counted: with 3 entries, those at
        // positions 4 and 5 are skipped. Merely equalling the greatest value is no breakthrough.
        return std::cmp_less_equal(aptitude.ziZhiRangeKey, row.firstAttrFactorMax.size()) &&
               record.number(aptitude.ziZhiKey) > row.firstAttrFactorMax.entry(aptitude.ziZhiRangeKey);
    }));
}

}  // namespace vuro
