#pragma once

namespace vuro {

class Features;

// The way from a certified connection into the world, and the own player's numbers.
void registerEntry(Features& features);

// Its parts.
void registerEnterMap(Features& features);
void registerStagedStart(Features& features);
void registerServerChange(Features& features);
void registerClientConfiguration(Features& features);
void registerPlayerNumbers(Features& features);
void registerPlayerState(Features& features);
void registerObserver(Features& features);

}  // namespace vuro
