#include "features/help/FactionDesc.h"

#include "config/help/FactionDescConf.h"
#include "engine/widget/ScrollView.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

void FactionDesc::initData(int id) {
    if (!IsShow() && !Show()) return;
    const std::string text = FactionDescConf::getDataById(id).value_or("");
    SetScrollViewRichText(&get<ScrollView>("PanelInfo"), ToNewRichStr(text, allFaces()));
}

}  // namespace vuro
