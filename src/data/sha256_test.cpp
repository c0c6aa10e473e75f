/*
 * Compares sums with known ones. The million bytes come in pieces of 1000, no multiple of 64, so
 * remainders must survive between calls.
 */
#include "data/sha256.h"

#include <gtest/gtest.h>

TEST(Sha256, GivesThePublishedSums) {
    EXPECT_EQ(Sha256::Of(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_EQ(Sha256::Of("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    Sha256 million;
    for (int i = 0; i < 1000; ++i) million.Add(std::string(1000, 'a'));
    EXPECT_EQ(million.Finish(), "cdc76e5c9914fb9281a1c7e284d73e67f1809a48a497200e046d39ccc7112cd0");
}
