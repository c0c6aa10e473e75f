#pragma once

/// More light and dirt on the lens, as long as a way opens. Everybody who shows it hides it again.
void ShowLensDirt(bool show);
