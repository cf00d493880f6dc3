#include "features/photo/RolePhoto.h"

#include "core/state/MyInfo.h"
#include "engine/render/TextureCache.h"
#include "engine/widget/ImageView.h"
#include "features/photo/GetPhotoManager.h"

namespace vuro {

namespace {

// Each request gets a view of its own, so that a late reply can't replace a newer picture.
ImageView& newView(Node& holder) {
    if (Node* old = holder.find("rolePhoto")) old->remove();
    ImageView& view = *holder.add(make<ImageView>(), 1, "rolePhoto");
    view.setPosition(holder.size().center());
    view.setSize(holder.size());
    view.setVisible(false);
    return view;
}

// Decoded in the background: another player chose the picture.
void fill(const Weak<ImageView>& view, const std::string& path) {
    TextureCache::loadInBackground(path, [view, path](const TexturePtr& picture) {
        if (view && picture) view->setVisible(view->load(path));
    });
}

}  // namespace

void showRolePhoto(Node& holder, int64_t charid) {
    const Weak<ImageView> view = &newView(holder);
    if (GetPhotoManager::m_checkKey.empty()) return;
    const std::string zone = valueToString(MyInfo.serverid);
    GetPhotoManager::getImageFromServer({.selfZoneId = zone,
                                         .selfUserId = valueToString(MyInfo.charid),
                                         .zoneId = zone,
                                         .userId = valueToString(charid),
                                         .imageType = kRolePhotoSlot,
                                         .checkKey = GetPhotoManager::m_checkKey,
                                         .pfnCallback = [view](const GetPhotoManager::Result& result) {
                                             if (result.code == 0) fill(view, result.text);
                                         }});
}

void showPhotoFile(Node& holder, const std::string& path) { fill(&newView(holder), path); }

}  // namespace vuro
