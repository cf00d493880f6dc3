#pragma once

#include <string>

#include "base/Value.h"

// Lists, for those who write links and server scripts, all that can be reached by name: one stub file for each
// window and module.
namespace vuro {

// The section of a table, with its tables as nested sections. An opaque value stands for a function. A table is a class
// when it has ".isclass"; ".parent" is the table whose members it inherits, and that one's ".parent" has the
// ".classname" of its base. `write` also puts the text into dumpscriptinterface/NAME.stub below the working folder.
std::string dumpClassName(const std::string& name, const Value& table, bool write, int depth = 1,
                          std::string sectionName = {});

// The folder must exist.
void dump_script_register_data();

}  // namespace vuro
