#pragma once

#include "base/Value.h"

// The server's yes-or-no questions, which are answered by script requests.
namespace vuro {

void Confirm_Ui(const Value& record);
void Confirm_Ui_1(const Value& record);
void Confirm_Ui_2(const Value& record);
void Confirm_Ui_3(const Value& record);
void Confirm_Ui_End(const Value& record);
void s2c_check_msg(const Value& data);
void s2c_pvp_times_info(const Value& data);

}  // namespace vuro
