#pragma once

/// Of the player's strongest hero.
int HighestHeroLevel();
