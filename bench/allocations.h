#pragma once
#include <atomic>
#include <cstdlib>
#include <new>

// Counts every allocation of the program. Only its one source file in this folder includes this.

inline std::atomic<long> s_allocations = 0;

[[gnu::noinline]] void* operator new(std::size_t size) {
    ++s_allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
