#pragma once

// For pages that float over the world instead of covering it. Both belong into AfterCreate.
namespace vuro {

class BasePage;

void moveToUpperLayer(BasePage& page);     // WinLayer2, with its mask: the home screen stays as it is
void closeOnTouchOutside(BasePage& page);  // that touch goes on to whatever lies there

}  // namespace vuro
