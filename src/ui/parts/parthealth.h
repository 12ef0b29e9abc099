// Crosses that rise from the creature while its health comes back.
#pragma once

namespace parthealth {
inline constexpr double TTL = 500, SPAWNTIME = 100;  // ms
inline constexpr double VELOCITY_Y = -750;
}  // namespace parthealth
