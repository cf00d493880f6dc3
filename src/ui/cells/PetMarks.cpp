#include "ui/cells/PetMarks.h"

#include "config/combat/PetsConf.h"
#include "engine/widget/ImageView.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"

namespace vuro::PetMarks {
namespace {

constexpr std::string_view kWuXingIcons[] = {"icon_wuxingping.png", "icon_wuxingqiao.png", "icon_wuxingming.png",
                                             "icon_wuxinghui.png",  "icon_wuxingxiu.png",  "icon_wuxingmiao.png",
                                             "icon_wuxingjue.png"};

const PetRecord* recordOf(int64_t oid) { return ObjInfoData::getInstance().getInfoByOid(oid); }

void show(ImageView* image, std::string_view path) {
    if (!image) return;
    image->setVisible(true);
    image->load(std::string(path));
}

}  // namespace

void setPetScoreTexture(ImageView* image, int petId, int64_t oid) {
    setPetScoreTextureByInfo(image, petId, recordOf(oid));
}

void setPetScoreTextureByInfo(ImageView* image, int petId, const PetRecord* record) {
    show(image, ObjInfoData::gradeOf(ObjInfoData::getPetScore(petId, record)).icon);
}

void setImgWuXingTexture(ImageView* image, int64_t oid) {
    if (const PetRecord* record = recordOf(oid)) setWuXingImgByWx(image, record->wl);
}

void setWuXingImgByWx(ImageView* image, std::optional<int> level) {
    if (!image || !level) return;
    if (*level < 0 || *level >= std::ssize(kWuXingIcons)) return image->setVisible(false);
    show(image, valueToString("res/godui/pet/", kWuXingIcons[*level]));
}

void setImgTuPoTexture(ImageView* image, int64_t oid) {
    setTuPoImgEx(image, PetInfoData::getInstance().getPetIdByOid(oid), recordOf(oid));
}

void setTuPoImgEx(ImageView* image, int petId, const PetRecord* record) {
    const PetRow* row = PetsConf::getPetsDataByPetId(petId);
    if (!row || !record) return;
    show(image, valueToString("res/godui/pet/icon_tupo", ObjInfoData::countBreakthroughs(*row, *record), ".png"));
}

}  // namespace vuro::PetMarks
