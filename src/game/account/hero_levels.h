#pragma once

struct PowerLevelTableData;

/// Of the player's strongest hero.
int HighestHeroLevel();

/// For whoever gets there next.
int GoldForLevel(const PowerLevelTableData& level);
