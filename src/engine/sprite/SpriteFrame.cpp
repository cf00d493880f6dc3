/*
 * Draws pictures that lie inside larger textures and keeps a cache of them by name. A sheet's
 * property list is parsed, its texture loaded, and each entry becomes a frame with its trimmed
 * margins and quarter turn recorded; drawing then undoes both. Names and paths are normalized
 * before they serve as keys. The cached frames share ownership of their textures, which is what
 * the cleanup counts.
 */
#include "engine/sprite/SpriteFrame.h"

#include <map>

#include "base/Text.h"
#include "engine/io/Files.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/Plist.h"

namespace vuro {

SpriteFrame::SpriteFrame(TexturePtr texture) : SpriteFrame(texture, texture ? texture->bounds() : Rect()) {}

// A rectangle may have a negative side to mirror the picture; the size stays positive.
SpriteFrame::SpriteFrame(TexturePtr texture, const Rect& rect)
    : texture(std::move(texture)), rect(rect), size(std::abs(rect.width), std::abs(rect.height)) {}

void SpriteFrame::draw(Renderer& renderer, Size box, const Transform& toWindow, Color tint, Blend blend) const {
    // Also guards the divisions by the size below.
    if (!texture || size.width <= 0 || size.height <= 0) return;
    // Scales margin and picture alike. A frame 100 wide with a picture 60 wide and a left margin
    // of 20, drawn 200 wide, puts the picture at 40 with a width of 120.
    const Rect target = Transform{box.width / size.width, 0, 0, box.height / size.height}.apply(
        Rect(margin, Size(std::abs(rect.width), std::abs(rect.height))));
    if (!rotated) return renderer.drawTexture(*texture, rect, target, toWindow, tint, blend);

    // In the texture the picture lies on its side, so width and height change places in source and
    // target. This transform turns it back counter-clockwise, sending (0, 0) to the target's lower
    // right corner.
    const Transform turnedBack{0, 1, -1, 0, target.right(), target.y};
    renderer.drawTexture(*texture, {rect.origin(), Size(rect.height, rect.width)}, {0, 0, target.height, target.width},
                         toWindow * turnedBack, tint, blend);
}

namespace SpriteFrameCache {
namespace {

// Sheets refer to their texture by plain pointer, for comparison only, so they do not count as
// holders in removeUnused.
struct State {
    std::map<std::string, SpriteFrame> frames;
    std::map<std::string, const Texture*> sheets;
};

// Never destroyed, so no texture is released by static destruction at exit.
State& state() {
    static auto& instance = *new State;
    return instance;
}

// "{{1,2},{3,4}}" or "{1,2}"
Rect numbersOf(const Value& text) {
    auto parts = split(replaceAll(replaceAll(text.toText(), "{", ""), "}", ""), ",");
    // A pair fills x and y only; resizing keeps the other two indexes valid.
    parts.resize(4);
    return {Value(parts[0]).toNumber(), Value(parts[1]).toNumber(), Value(parts[2]).toNumber(),
            Value(parts[3]).toNumber()};
}

SpriteFrame frameOf(const TexturePtr& texture, const Value& entry) {
    // Sheet packers know two sets of names.
    const auto either = [&](const char* name, const char* other) { return entry[entry.has(name) ? name : other]; };
    SpriteFrame frame(texture, numbersOf(either("frame", "textureRect")));
    frame.rotated = either("rotated", "textureRotated").isTruthy();
    const Rect source = numbersOf(either("sourceSize", "spriteSourceSize"));
    // Without a full size in the entry the frame keeps that of its cut-out.
    if (source.x > 0 && source.y > 0) frame.size = {source.x, source.y};
    const Vec2 offCenter = numbersOf(either("offset", "spriteOffset")).origin();
    // The offset is measured between the centres of the full and the trimmed picture. Full width
    // 100, trimmed 60 and offset 5 give 50 - 30 + 5 = 25 on the left, leaving 15 on the right.
    frame.margin = frame.size.center() - frame.rect.size().center() + offCenter;
    return frame;
}

}  // namespace

bool addSheet(std::string_view path) {
    const std::string key = Files::normalized(path);
    if (state().sheets.contains(key)) return true;
    const Value sheet = parsePlist(Files::read(key).value_or(""));
    if (!sheet["frames"].isTable()) return false;

    const std::string named = sheet["metadata"]["textureFileName"].toText();
    // Without a named picture "ui/a.plist" looks for "ui/a.png"; a named one is sought in the
    // sheet's folder.
    const TexturePtr texture = TextureCache::load(named.empty() ? key.substr(0, key.rfind('.')) + ".png"
                                                                : key.substr(0, key.rfind('/') + 1) + named);
    if (!texture) return false;
    for (const auto& [name, entry] : sheet["frames"].entries()) add(name.toText(), frameOf(texture, entry));
    // Recorded only after success, so a sheet that failed is tried again at the next call.
    state().sheets[key] = texture.get();
    return true;
}

void add(std::string_view name, SpriteFrame frame) { state().frames[Files::normalized(name)] = std::move(frame); }

std::optional<SpriteFrame> find(std::string_view name) {
    const auto found = state().frames.find(Files::normalized(name));
    return found == state().frames.end() ? std::nullopt : std::optional(found->second);
}

std::optional<SpriteFrame> load(std::string_view nameOrPath) {
    // A cached frame goes before an image file of the same name.
    if (auto frame = find(nameOrPath)) return frame;
    if (auto texture = TextureCache::load(nameOrPath)) return SpriteFrame(std::move(texture));
    return {};
}

void removeUnused() {
    auto& frames = state().frames;
    // Starts from the texture's use count, less the texture cache's share and one for each cached
    // frame. With 3 frames, the texture cache and one sprite it is 5 - 1 - 3 = 1, so the texture
    // is in use.
    std::map<const Texture*, long> holders;  // besides the two caches
    for (const auto& [name, frame] : frames) {
        const Texture* texture = frame.texture.get();
        if (!holders.contains(texture)) holders[texture] = frame.texture.use_count() - TextureCache::holds(texture);
        --holders[texture];
    }
    // Decided by texture: one frame in use keeps all frames of its sheet.
    std::erase_if(frames, [&](const auto& entry) { return holders[entry.second.texture.get()] <= 0; });
    // Forgetting the sheet as well lets addSheet read it again. A texture that no cached frame has
    // counts as 0 here.
    std::erase_if(state().sheets, [&](const auto& entry) { return holders[entry.second] <= 0; });
}

void removeAll() { state() = {}; }

}  // namespace SpriteFrameCache

}  // namespace vuro
