#pragma once

#include "base/Value.h"

// What the mall sells. It is asked for when first needed, and kept until the next login.
namespace vuro::MallGoods {

void setGoodsData(const Value& products);
void updateGoodsData(const Value& product);
void forget();  // also who waits for an answer

}  // namespace vuro::MallGoods
