/*
 * Declares the function that registers the number windows.
 */
#pragma once

namespace vuro {

class Features;

void registerNumberPad(Features& features);

}  // namespace vuro
