#pragma once

namespace core {

/// The numbers are those of saves and of the balance files.
enum class CurrencyType { Soft, Hard, Ad, Skill, SeasonSoft, Resource };

enum class ArtifactResource { Water, Rocks, Metal, Tools, Stardust, AlienPart };
inline constexpr int ArtifactResourceCount = 6;

} // namespace core
