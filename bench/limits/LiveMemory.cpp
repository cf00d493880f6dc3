// Counts what is allocated and not freed, in place of the allocator's own figure, which swings by a megabyte with the
// free pieces that each thread keeps at hand.
#include <malloc.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstddef>
#include <thread>

#include "Measures.h"

extern "C" {
void* __libc_malloc(size_t size);
void* __libc_calloc(size_t count, size_t size);
void* __libc_realloc(void* block, size_t size);
void* __libc_memalign(size_t alignment, size_t size);
void __libc_free(void* block);
}

namespace {

std::atomic<size_t> bytesInUse;

void* counted(void* block) {
    bytesInUse += malloc_usable_size(block);
    return block;
}

void* aligned(size_t alignment, size_t size) { return counted(__libc_memalign(alignment, size)); }

}  // namespace

// The whole program allocates through these, its libraries too.
extern "C" {
void* malloc(size_t size) { return counted(__libc_malloc(size)); }
void* calloc(size_t count, size_t size) { return counted(__libc_calloc(count, size)); }

void* realloc(void* block, size_t size) {
    const size_t before = malloc_usable_size(block);
    void* moved = __libc_realloc(block, size);
    if (moved || size == 0) bytesInUse -= before;
    return counted(moved);
}

void free(void* block) {
    bytesInUse -= malloc_usable_size(block);
    __libc_free(block);
}

void* memalign(size_t alignment, size_t size) { return aligned(alignment, size); }
void* aligned_alloc(size_t alignment, size_t size) { return aligned(alignment, size); }
int posix_memalign(void** result, size_t alignment, size_t size) {
    void* block = aligned(alignment, size);
    if (block) *result = block;
    return block ? 0 : ENOMEM;
}
}

namespace vuro {

double megabytesInUse() {
    // Music that was stopped fades for a moment, in which it holds its file; the device keeps its own time.
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    return double(bytesInUse) / (1 << 20);
}

}  // namespace vuro
