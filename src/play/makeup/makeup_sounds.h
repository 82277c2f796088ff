#pragma once
// Ids of the audio table that only the make-up plays, beside those of game/base/game_consts.h.

namespace Velmira2::AudioParams {

inline constexpr int FOAM = 2021, RAZOR = 2022, FACE_PAINT = 2023, PEEL = 2024, SHOWER = 2025;

} // namespace Velmira2::AudioParams
