#pragma once

#include "core/Registry.h"
#include "core/constants/Screen.h"
#include "ui/page/PageParts.h"

namespace vuro {

// A window. Every Show builds its tree anew from the layout, over a mask that dims and blocks what lies below; Close
// destroys the tree again. The instance and its fields stay.
class BasePage : public PageParts, public NamedWindow {
public:
    // What a tap on an item's cell tells: what it is, or where to get it, or that beside the piece that it improves.
    enum class CellTip { Summary, Source, SourceOrPiece };

    // On the window layer, or the place layer, unless a parent is given; a page that is shown is closed first. False
    // when the layout can't be read or AfterCreate fails: nothing is left on the screen then.
    bool Show(Node* parent = nullptr);
    void Close(double delay = 0);
    void Clear();  // closes without the hook that counts the open pages
    bool IsShow() const final { return bg_ != nullptr; }

    // Places in the window, whatever the parent. These answer false on a closed page.
    bool SetWindowPos(int posType, bool fit = true);
    bool CenterPos() { return SetWindowPos(g_UIPOSTYPE_CENTER); }
    bool LeftPos() { return SetWindowPos(g_UIPOSTYPE_LEFT); }
    bool RightPos() { return SetWindowPos(g_UIPOSTYPE_RIGHT); }

    void AddMask(bool closeOnTouch, std::optional<int> opacity = std::nullopt);
    void RemoveMask();  // the page then neither dims nor blocks what lies below
    Widget* mask() const { return mask_; }

    void setChildWidgetVisible(std::string_view name, bool visible, bool logMissing = false) const;
    bool isWidgetVisible(std::string_view name) const;
    void CallBasePageReset() { resetWithSubPages(); }

    bool isStackPage() const { return stackPage_; }
    bool comesBack() const { return comesBack_; }
    bool isOverlay() const { return overlay_; }
    bool isReopenedAfterFight() const { return reopenedAfterFight_; }
    CellTip cellTip() const { return cellTip_; }
    // What uisys::winUI::showUI was given, after AfterCreate; again when the stack comes back to this page.
    virtual void onStackData(const Value& /*data*/) {}
    // For testers, who open a page without what its caller would give: Show, and fill it with something to look at.
    virtual void showSample() { Show(); }

    static float getUIRealTopZ(const Node* node);
    static float getTopZ();                            // above all shown pages
    static const std::vector<BasePage*>& openPages();  // oldest first
    static void Back();
    static void CloseAll();
    static void closeOwn();  // what the player has opened: neither parts of the place nor tips

    struct Hooks {
        Signal<> opened, closed;  // `closed` comes before the tree goes, also for a page that wasn't shown
    };
    static Hooks& hooks();

protected:
    explicit BasePage(std::string className);

    // The widget of that name gets the click sound and the handler: from a constructor at every Show, on a shown page
    // for the present tree. Without a handler of its own "btnClose" closes the page, or goes back on the stack.
    void button(std::string name, std::function<void()> handler);
    void button(std::string name, std::function<void(Widget&)> handler);
    void button(std::string name);  // handled by Click

    // For the constructor.
    // One such page is shown at a time: see uisys.h. The way back passes over one that can't fill itself again.
    void setStackPage(bool comesBack = true) { stackPage_ = true, comesBack_ = comesBack; }
    void setOverlay() { overlay_ = true; }  // leaves the home screen visible around it
    // A fight closes what the player has opened. This has it open again afterwards,
    void setReopenedAfterFight() { reopenedAfterFight_ = true; }
    // and this only hides it meanwhile, with its time: it belongs to the map, and lies below the windows.
    void setPartOfPlace() { partOfPlace_ = true; }
    void setCellTip(CellTip tip) { cellTip_ = tip; }  // while the page is open

    virtual void Click(Widget& widget);

private:
    void showByName() final { Show(); }
    void closeByName() final { Close(); }
    float depthOn(const Node* givenParent) const;
    void wireButtons();
    void wireButton(std::string_view name, std::function<void(Widget&)> handler);
    void AddPageMask(Node& parent);
    void closeHostedPages();

    std::vector<std::pair<std::string, std::function<void(Widget&)>>> buttons_;
    Weak<Widget> mask_;
    bool stackPage_ = false, comesBack_ = false, overlay_ = false, reopenedAfterFight_ = false, partOfPlace_ = false;
    bool built_ = false;
    CellTip cellTip_ = CellTip::Summary;
};

// class StoreUI final : public Page<StoreUI> { public: StoreUI() : Page("StoreUI") { button(…); } … };
template <class Class>
class Page : public BasePage, public Single<Class> {
protected:
    using BasePage::BasePage;
};

BasePage* GetPageInst(std::string_view className);  // makes the instance; an unknown name is logged
bool IsPageShow(std::string_view className);
bool IsPageShowSafe(std::string_view className);  // also tidies up after a page whose tree was taken from under it

void ResetAllPages();      // the open pages now, each other one at its next Show
void ClearAllPages();      // resets every page that was ever shown
void ClearAllInstPages();  // resets every page that was ever made

}  // namespace vuro
