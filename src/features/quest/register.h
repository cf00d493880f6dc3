#pragma once

namespace vuro {

class Features;

void registerQuests(Features& features);

// Its parts.
void registerTaskMessages(Features& features);
void registerGoalMessages(Features& features);
void registerWalkMessages(Features& features);
void registerPromptMessages(Features& features);

}  // namespace vuro
