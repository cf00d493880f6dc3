#pragma once

#include <string>

#include "base/Json.h"
#include "engine/io/Files.h"
#include "engine/render/Image.h"
#include "engine/sprite/Sprite.h"

namespace vuro {

// Puts a file among the downloaded resources, where it hides a packaged one.
inline void provideFile(const std::string& path, std::string_view bytes) {
    Files::write(Files::createDownloadDir() + "/res/" + Files::normalized(path), bytes);
    Files::forgetLookups();
}

// One frame of 0.1 s for each character; '!' is an attack frame.
inline void provideAnimation(const std::string& path, std::string_view frames) {
    Value list = Value::list();
    for (const char mark : frames) {
        list.append(Value::table({{"rect", Value::list({list.length(), 0, 1, 1})}, {"attack", mark == '!'}}));
    }
    provideFile(path.substr(0, path.rfind('/')) + "/strip.png", Image(32, 1, kWhite).toPng());
    provideFile(path,
                toJson(Value::table(
                    {{"image", "strip.png"}, {"size", Value::list({40, 60})}, {"delay", 0.1}, {"frames", list}})));
}

// Of an animation provided above.
inline int shownFrame(const Sprite& sprite) { return int(sprite.frame().rect.x); }

}  // namespace vuro
