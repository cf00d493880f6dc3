#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/constants/Screen.h"
#include "engine/scene/Node.h"

namespace vuro {

class BasePage;

// The window stack: of the pages that called setStackPage() at most one is shown, and the list remembers the way to
// it, and is empty without one. A stack page's own Show and Close keep the list in order, so either way of opening it
// will do.
namespace uisys::winUI {

struct Entry {
    std::string name;
    Value data;
    int position = g_UIPOSTYPE_CENTER;
    bool dim = true;  // false: without a mask
};

// Null when the name is no page, or the page can't be shown.
BasePage* showUI(std::string_view name, Value data = {}, int position = g_UIPOSTYPE_CENTER, bool dim = true);
BasePage* getShowUI();
bool isShowUI(std::string_view nameOrAlias);  // is this the page on top?

void back();        // closes the top and shows the entry below again
void closeUI();     // closes the top, and with it the way
void clearCache();  // forgets the way to the top

const std::vector<Entry>& uilst();
void forget(std::string_view nameOrAlias);  // an entry below the top
Node& layer();

// BasePage's side.
void pageOpens(BasePage& page, std::vector<Entry> way);
void pageCloses(BasePage& page);  // the way ends with the page on it, unless another has taken its place

}  // namespace uisys::winUI

// The holder of the home screen, which lies below all windows.
namespace uisys::home {

void define(std::string key, std::function<Ref<Node>()> build);
Node* showUI(std::string_view key);        // builds it when it is missing
Node* getUiWithKey(std::string_view key);  // null before that
void delUiWithKey(std::string_view key);

}  // namespace uisys::home

}  // namespace vuro
