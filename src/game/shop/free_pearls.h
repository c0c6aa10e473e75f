#pragma once

/// Where somebody who is short of Pearls gets some now for nothing.
struct FreePearls {
    const char* words = nullptr;  ///< none: nowhere today
    const char* screen = nullptr;

    static FreePearls Find();
    void Show() const;
};
