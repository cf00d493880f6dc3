#pragma once

// The budget that all 3D particle systems share; 0: they emit nothing.
namespace vuro::KMPUParticleSystem3D {

inline int globalEmitLimit = 200;

inline void setGlobalEmitLimit(int limit) { globalEmitLimit = limit; }

}  // namespace vuro::KMPUParticleSystem3D
