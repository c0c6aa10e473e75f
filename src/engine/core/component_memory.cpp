#include <new>

#include "engine/core/component.h"

#if defined(__SANITIZE_ADDRESS__)

// Each on its own, so that the sanitizer sees a use after the end.
void* Component::operator new(std::size_t size) {
    return ::operator new(size);
}
void Component::operator delete(void* memory, std::size_t) {
    ::operator delete(memory);
}

#else

namespace {

constexpr std::size_t kGrain = 16;
constexpr std::size_t kLargest = 1024;
constexpr std::size_t kChunk = 32 * 1024;

struct FreePlace {
    FreePlace* next;
};
FreePlace* s_free[kLargest / kGrain + 1];  // by size; chunks are kept for the life of the program

}  // namespace

void* Component::operator new(std::size_t size) {
    const std::size_t kind = (size + kGrain - 1) / kGrain;
    const std::size_t place = kind * kGrain;
    if (place > kLargest) return ::operator new(size);
    if (!s_free[kind]) {
        auto* chunk = static_cast<std::byte*>(::operator new(kChunk));
        for (std::size_t at = kChunk / place; at-- > 0;)
            s_free[kind] = new (chunk + at * place) FreePlace{s_free[kind]};
    }
    FreePlace* taken = s_free[kind];
    s_free[kind] = taken->next;
    return taken;
}

void Component::operator delete(void* memory, std::size_t size) {
    const std::size_t kind = (size + kGrain - 1) / kGrain;
    if (kind * kGrain > kLargest) return ::operator delete(memory);
    s_free[kind] = new (memory) FreePlace{s_free[kind]};
}

#endif
