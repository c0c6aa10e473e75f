#include <gtest/gtest.h>

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}

#if defined(__SANITIZE_ADDRESS__)
// Graphics drivers stay loaded, so that the leak check still finds what they keep.
extern "C" int dlclose(void*) {
    return 0;
}
#endif
