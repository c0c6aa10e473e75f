/*
 * Each digit takes four random bits; zero or fewer digits give an empty text.
 */
#include "data/random_key.h"

#include <random>

std::string RandomKey(int digits) {
    std::random_device random;
    std::string key;
    for (int k = 0; k < digits; ++k) key += "0123456789abcdef"[random() & 15];
    return key;
}
