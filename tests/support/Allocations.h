#pragma once

#include <cstdlib>
#include <new>

/// Counts what this thread takes from the heap. For one source file of a program.
inline thread_local size_t allocations = 0;

#ifdef __SANITIZE_ADDRESS__

// The sanitizer keeps its own operators, with all their checks, and tells of each allocation.
extern "C" void __sanitizer_malloc_hook(const volatile void*, size_t) { ++allocations; }

#else

[[gnu::noinline]] void* operator new(size_t size) {
    ++allocations;
    if (void* const memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

#endif
