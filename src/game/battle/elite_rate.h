#pragma once

/// Times as hard as others of his kind an elite strikes on the road that is walked; a boss has so many times their HP
/// instead.
float EliteRate(bool bossMonster);
