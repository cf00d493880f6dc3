#pragma once

#include <deque>

#include "engine/widget/Widget.h"

namespace vuro {

class RichText2;

// The frame around the world. It is no page: uisys::home holds it from the first map until the next login. It draws
// the own player, the map plate, the team and HomeState, and redraws itself when they change.
class HomeUI final : public Node {
public:
    static HomeUI* get();  // null while there is none

    HomeUI();

    Node* getChild(std::string_view nameOrPath) const { return find(nameOrPath); }

    void addChatMsgData(std::string_view markup, std::function<void()> onLink);
    void clearHomeUIChatMsgData();
    void setTaskInfo();  // rebuilds the list of tasks
    void updateAllTeamList();
    void updateClock();
    void setMountFlyBtnStatus();

private:
    template <class T = Widget>
    T& part(std::string_view name) const {
        return *uilayout->find<T>(name);
    }
    void onTap(std::string_view name, std::function<void()> action);
    void wireButtons();
    void followModels();
    static bool isIntroduced();  // the server has told what the role may do and owns

    void drawNumbers();
    void drawHead();
    void drawPet();
    void drawMapPlate();
    void drawState();
    void showPanels();
    void arrangeButtons();
    void drawNextFeature();
    void drawTaskPanel();
    void leadToOffers();

    Widget* uilayout;
    std::deque<RichText2*> chatLines_;  // the newest first
};

}  // namespace vuro
