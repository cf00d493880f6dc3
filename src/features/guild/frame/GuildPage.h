#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// What the guild window's tabs and others open.
class GuildWindow : public BasePage {
protected:
    explicit GuildWindow(std::string className);

    virtual void leave() { Close(); }  // by the close button
    // That becomes a way back for who came from this window, also when a fight lay between; `came`: with the page that
    // was turned to this one.
    void leadBackTo(std::string window, bool came = false);
    bool leadsBack() const { return leadsBack_; }

private:
    bool leadsBack_ = false;
};

// A page in the guild window's frame. Its own layout, named as the class, lies over that of the frame.
class GuildPage : public GuildWindow {
public:
    void showSample() override;  // in a made-up guild, unless the player has one

protected:
    GuildPage(std::string className, std::string title);

    virtual void fill() = 0;
    void switchTo(std::string_view window);  // opens that one in place of this
    void closeOnLeaving();

    void AfterCreate() override;

private:
    std::string title_;
};

// One of the four tabs, or a sub-tab of the members.
class GuildTab : public GuildPage {
protected:
    GuildTab(std::string className, std::string title, std::string tabButton, std::string subTabButton = {});

private:
    void AfterCreate() final;
    void updateRedCircle() const;

    std::string _curTab, subTab_;
};

void showBackArrow(Node& page);  // on its close button

}  // namespace vuro
