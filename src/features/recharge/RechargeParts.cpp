#include "features/recharge/RechargeParts.h"

#include "base/PlainName.h"
#include "base/Text.h"
#include "engine/io/Files.h"
#include "ui/text/MarkupRichText.h"

namespace vuro {

std::string pictureOfGoods(const Value& record) {
    const std::string name = record["pic"].toText(), path = "godui/award/" + name + ".png";
    return isPlainName(name, "_-") && Files::exists(path) ? path : "godui/award/gold_1.png";
}

void showVipText(Node& panel, const std::string& markup) {
    panel.removeChildren();
    constexpr float kOverhang = 40;  // rows are broken by an estimate of their width
    const Size box = panel.size();
    const std::string text = replaceAll(markup, "|03>", "|00>");  // the labels' purple is hard to read on dark
    MarkupRichText::createMS(&panel, box.width - kOverhang, box.height, text)->setPosition({0, box.height});
}

}  // namespace vuro
