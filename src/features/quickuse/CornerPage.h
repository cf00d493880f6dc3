#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// A small pop-up at the lower right with a picture and one button. The screen around it stays in use.
class CornerPage : public BasePage {
protected:
    explicit CornerPage(std::string name);

    void takePlace();
    virtual bool isOutranked() const { return false; }         // another corner page comes first
    Widget& showOffer(std::string_view title, bool withHalo);  // answers the emptied holder of the picture
};

}  // namespace vuro
