#pragma once

#include "base/Signal.h"
#include "model/pets/PetRecord.h"

namespace vuro {

struct PetRow;

// Levels, experience and attributes of world objects by their id: mostly of the player, his pets and star generals.
class ObjInfoData {
public:
    static ObjInfoData& getInstance();

    void addObjInfo(const Value& record, bool replace = false);  // dropped without an "oid"
    void pushInfoByOid(int64_t oid, const Value& fields, bool replace = false);
    const PetRecord* getInfoByOid(int64_t oid) const;
    void ClearInfo(int64_t oid) { pushInfoByOid(oid, {}, true); }
    void ClearDada();

    // A pet's five first attributes as of its last full record.
    struct Potential {
        int LI = 0, TI = 0, MIN = 0, NAI = 0, XIN = 0;
    };
    void setPetUsePotential(const Value& record);
    const Potential* getPetUsePotential(int64_t oid) const;

    Signal<int64_t> changed;  // the record of this oid

    // The five aptitudes, in the order in which they are shown.
    struct ZiZhi {
        std::string_view ziZhiKey, ziZhiName, ziZhiAttrKey, ziZhiDesc;
        int ziZhiRangeKey;  // position in a pet row's factor lists, from 1
    };
    static constexpr int ziZhiNumber = 5;
    static constexpr ZiZhi ziZhi[ziZhiNumber] = {
        {"llf", "力量资质", "LI", "影响召唤兽攻击力、命中率和坚韧度的修正参数", 1},
        {"xlf", "心力资质", "XIN", "影响召唤兽技能值、精神力和坚韧度的修正参数", 5},
        {"tlf", "体力资质", "TI", "影响召唤兽生命值和坚韧度的修正参数", 2},
        {"nlf", "耐力资质", "NAI", "影响召唤兽防御力和坚韧度的修正参数", 4},
        {"mjf", "敏捷资质", "MIN", "影响召唤兽灵巧度和闪避率的修正参数", 3},
    };
    static const ZiZhi* AttrziZhi(std::string_view attribute);  // the aptitude that modifies a first attribute
    static std::pair<int, int> getZiZhiRange(const PetRow* row, std::string_view key);

    struct Grade {
        int grade;  // 0 to 3
        std::string_view text, icon;
    };
    static double getPetScore(int petId, const PetRecord* record);
    static Grade gradeOf(double score);
    Grade getScoreLevel(int64_t oid) const;
    static int countBreakthroughs(const PetRow& row, const PetRecord& record);  // aptitudes above the row's greatest

private:
    std::map<int64_t, PetRecord> data_;
    std::map<int64_t, Potential> petUsePotential_;
};

}  // namespace vuro
