#pragma once

#include "model/pets/PetRecord.h"

namespace vuro {

class ImageView;

// The badges of a pet: its grade, its wuxing and its breakthroughs. A null image is ignored.
namespace PetMarks {

void setPetScoreTexture(ImageView* image, int petId, int64_t oid);
void setPetScoreTextureByInfo(ImageView* image, int petId, const PetRecord* record);

void setImgWuXingTexture(ImageView* image, int64_t oid);
void setWuXingImgByWx(ImageView* image, std::optional<int> level);  // hides the image for a level outside 0 to 6

void setImgTuPoTexture(ImageView* image, int64_t oid);
void setTuPoImgEx(ImageView* image, int petId, const PetRecord* record);

}  // namespace PetMarks

}  // namespace vuro
