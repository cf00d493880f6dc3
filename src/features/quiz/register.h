#pragma once

namespace vuro {

class Features;

void registerQuizzes(Features& features);

}  // namespace vuro
