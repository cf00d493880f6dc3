/*
 * Registers the digit pad and the number dialog as windows under their names.
 */
#include "core/Features.h"
#include "features/numberpad/NumberInput.h"
#include "features/numberpad/NumberSelect.h"

namespace vuro {

void registerNumberPad(Features& features) {
    features.window<NumberInput>("NumberInput");
    features.window<NumberSelect>("NumberSelect");
}

}  // namespace vuro
