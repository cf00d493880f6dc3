/*
 * Starts the client in its offline mode and gives tests helpers for its panels. Construction turns
 * the mode on, runs the caller's preparation and then waits until map and avatar are ready. After
 * that, use() presses a button and waits the same way, while pick() scrolls a list and touches a
 * line. The helpers look the avatar and lists up anew on each call, so they hold no pointer across
 * a reload.
 */
#pragma once

#include "base/Log.h"
#include "core/Settings.h"
#include "engine/widget/ListView.h"
#include "features/offline/viewer/localtestUI.h"
#include "support/Game.h"
#include "world/map/MapManager.h"
#include "world/object/Object3D.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

// The client in the offline test mode, with the avatar standing on the first map.
class OfflineGame : public Game {
public:
    explicit OfflineGame(
        bool draw = false, const std::function<void()>& prepare = [] {})
        : Game({.start = Start::Login, .draw = draw, .prepare = [&] {
                    // Comes before the caller's preparation, which can therefore still change this
                    // setting.
                    settings().g_tester_local_run = true;
                    prepare();
                }}) {
        settle();
    }

    static BaseObject& avatar() {
        BaseObject* const own = ObjectMng::getSelfObject();
        return own ? *own : throw std::runtime_error("there is no avatar");
    }
    static ListView& list(std::string_view name) { return localtestUI::getInstance().get<ListView>(name); }

    static std::vector<std::string> linesOf(std::string_view listName) {
        std::vector<std::string> lines;
        for (Node* entry : list(listName).entries()) lines.push_back(static_cast<Widget*>(entry)->text());
        return lines;
    }

    void settle() {
        EXPECT_TRUE(waitUntil([] {
            const BaseObject* const own = ObjectMng::getSelfObject();
            return MapManager::mMapValid && own && !own->body3D()->isLoading();
        }));
        wait(0.5);  // also parts presses that would count as quick ones
    }

    void use(std::string_view button) {
        tap(button);
        settle();
    }

    // Scrolls to the first line that begins so, and taps it.
    void pick(std::string_view listName, std::string_view start) {
        ListView& view = list(listName);
        for (Node* entry : view.entries()) {
            if (!static_cast<Widget*>(entry)->text().starts_with(start)) continue;
            // The offset that would centre the line is clamped to the scroll range. With a view
            // 400 high, content of 1000 and a line centred at 900, -700 becomes -600.
            const float wanted = view.height() / 2 - entry->boundingBox().center().y;
            view.setContentOffset({0, std::max(std::min(wanted, 0.f), view.height() - view.innerSize().height)});
            // The box is read after scrolling, so the touch lands where the line is now.
            return touch(entry->worldBox().center());
        }
        ADD_FAILURE() << listName << " has no line " << start;
    }
};

}  // namespace vuro
