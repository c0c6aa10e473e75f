#pragma once

/// How many times as hard whoever walks strikes now as on the first walk that was lost on the newest road; 1 if none
/// was.
float GrowthSinceFall();
