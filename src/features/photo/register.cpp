#include "core/Features.h"
#include "core/platform/JavaGameInterface.h"
#include "features/photo/GetPhotoManager.h"
#include "features/photo/MyPhotoUI.h"

namespace vuro {

void registerPhotos(Features& features) {
    features.window<MyPhotoUI>("MyPhotoUI");
    features.script("S219", GetPhotoManager::S219);
    JavaGameInterface::onCallback("KMGetPhoto", GetPhotoManager::GetPhotoAndUploadCallback);
}

}  // namespace vuro
