#pragma once

#include <string_view>

#include "core/Registry.h"

// Windows and modules by name, for what a server, a link or a file names, and for other features' windows.
// Nothing here fails: a name that can't be served is logged once and answers nothing or false.
namespace vuro::UIManager {

const Registry::Module* getModuleTable(std::string_view name, bool loadedOnly = false);

// "Exist" forms, isShow, getShowUI and closeUI neither make a window's instance nor log an unknown name.
NamedWindow* getUIInstance(std::string_view name);
NamedWindow* getExistUIInstance(std::string_view name);

bool isShow(std::string_view name);
bool showUI(std::string_view name);  // leaves a shown window as it is
bool closeUI(std::string_view name);
NamedWindow* getShowUI(std::string_view name);
NamedWindow* getTryShowUI(std::string_view name);
void reloadUI(std::string_view name);  // a shown window reads its layout again

Value call(std::string_view name, std::string_view member, const Arguments& arguments, bool existingOnly);

// Methods, static functions, design tables and services are all members of a registered name.
template <class... Values>
Value callUIFunction(std::string_view name, std::string_view member, const Values&... arguments) {
    return call(name, member, {Value(arguments)...}, false);
}
template <class... Values>
Value callExistUIFunction(std::string_view name, std::string_view member, const Values&... arguments) {
    return call(name, member, {Value(arguments)...}, true);
}
template <class... Values>
Value callShownUIFunction(std::string_view name, std::string_view member, const Values&... arguments) {
    return isShow(name) ? callUIFunction(name, member, arguments...) : Value();
}
template <class... Values>
Value callConfigFunctionTB(std::string_view name, std::string_view member, const Values&... arguments) {
    Value result = callUIFunction(name, member, arguments...);
    return result.isTable() ? result : Value::table();
}

}  // namespace vuro::UIManager
