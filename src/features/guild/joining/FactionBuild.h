/*
 * Declares the page that checks the conditions and asks the server for a guild.
 */
#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Founding a guild.
class FactionBuild final : public Page<FactionBuild> {
public:
    FactionBuild();

private:
    void AfterCreate() override;
    void showConditions() const;
    void create() const;
};

}  // namespace vuro
