#include "core/Features.h"
#include "features/convoy/EscortLogUI.h"
#include "features/convoy/EscortPlayerListUI.h"
#include "features/convoy/EscortSelectUI.h"
#include "features/convoy/EscortUI.h"

namespace vuro {

namespace {

Convoy& convoy() { return Convoy::getInstance(); }

void s2c_convoyInfo(const Value& carts) {
    for (const auto& [charid, record] : carts.entries()) convoy().updateEscortData(charid.toInt64(), record);
    convoy().cartsChanged();
}

void s2c_delConvoy(const Value& data) {
    convoy().updateEscortData(data["charid"].toInt64(), {});
    convoy().cartsChanged();
}

void s2c_convoyCount(const Value& counts) { convoy().countsTold(counts["count"].toInt(), counts["rob"].toInt()); }

}  // namespace

void registerConvoy(Features& features) {
    features.window<EscortUI>("EscortUI");
    features.window<EscortSelectUI>("EscortSelectUI");
    features.window<EscortPlayerListUI>("EscortPlayerListUI");
    features.window<EscortLogUI>("EscortLogUI");
    features.script("s2c_convoyInfo", s2c_convoyInfo);
    features.script("s2c_getConvoyList", s2c_convoyInfo);
    features.script("s2c_delConvoy", s2c_delConvoy);
    features.script("s2c_convoyCount", s2c_convoyCount);
    features.reset(ResetStage::Models, [] { convoy().reset(); });
}

}  // namespace vuro
