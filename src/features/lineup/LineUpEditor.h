#pragma once

#include "features/lineup/Assistants.h"
#include "ui/page/BasePage.h"

namespace vuro {

class PetGrid;
class TableViewWrap;

// The choice of a pet and four assistants for one kind of contest. Each change is saved at once.
class LineUpEditor : public BasePage {
public:
    void ShowDataUI();
    void showSample() override;

    // Fields the assistant, or rests one who is in the line-up.
    void selStarInfo(int64_t oid, bool inLineUp);

    // Slots count from 1; 0 is none.
    int getStarIndex() const;
    int getFightListIndex() const { return getStarIndex(); }
    bool checkInFightList(int64_t oid) const;
    bool checkFourStarGeneral() const { return getStarIndex() == 0; }
    void updateCellData();

protected:
    enum class Kind { Camp, Arena };

    LineUpEditor(std::string name, Kind kind);

    virtual void request() = 0;
    virtual void save(const std::string& slotsJson, int64_t petOid) = 0;

    void receive(const Value& pet, const Value& slots);
    void AfterCreate() override;
    void Reset() override;

    AssistantSlots fightList{};

private:
    void BeforeClose() override;
    bool showsHealth() const { return kind_ == Kind::Camp; }
    void changed();
    void redraw();

    void filterBy(int jobType);
    void fillAssistant(Widget& row, const Assistant& assistant);
    void tapAssistant(const Assistant& assistant);

    void makeSlots();
    void drawSlot(int slot);
    void selectSlot(int slot);

    void listPets();
    void fillPet(Widget& holder, int64_t oid);
    void tapPet(int64_t oid);

    const Kind kind_;
    int64_t petOid = 0;
    bool holdsList_ = false, bChange = false, isCallbackShow = false;
    std::function<void()> openWhenTold_;
    int LineIndexJ = 0;  // the selected slot
    int jobType_ = 0;
    std::vector<Assistant> cellData;
    std::vector<int64_t> petCellData;  // 0: a filler
    TableViewWrap *assistantView_ = nullptr, *petView_ = nullptr;
};

}  // namespace vuro
