#pragma once

#include <string>
#include <string_view>

#include "base/Value.h"

// Account, role and payment events for the analytics SDKs.
namespace vuro::Func {

void SendTalkingEevet(std::string_view eventName, const Value& data);

void TalkingCpaRegister(const Value& account);
void TalkingCpaLogin(const Value& account);
void TalkingCpaCreateRole(const Value& account);

std::string TalkingCpaGetDefUserId();  // "account_role"; "" before both are known

void TalkingCpaCreateOrder(const Value& orderId, const Value& money = {}, const Value& itemId = {});
// What is left out comes from the remembered order, which without an id is the latest.
void TalkingCpaPayMoney(const Value& userId = {}, const Value& orderId = {}, const Value& money = {},
                        const Value& itemId = {});

}  // namespace vuro::Func
