#include <dlfcn.h>
#include <pthread.h>

#include <ctime>

// Takes the place of the C library's for the whole process, so for the graphics driver, too. Mesa's software renderer
// frees a fence as soon as the last of its threads has counted it, though that thread may still be unlocking the
// fence's mutex: it then writes into memory that belongs to somebody else. So a mutex is destroyed only once it is
// free. Whoever destroys one that he holds himself waits in vain, but not for ever.
extern "C" int pthread_mutex_destroy(pthread_mutex_t* mutex) noexcept {
    static const auto destroy = reinterpret_cast<int (*)(pthread_mutex_t*)>(dlsym(RTLD_NEXT, "pthread_mutex_destroy"));
    timespec limit{};
    clock_gettime(CLOCK_REALTIME, &limit);
    ++limit.tv_sec;
    if (pthread_mutex_timedlock(mutex, &limit) == 0) pthread_mutex_unlock(mutex);
    return destroy(mutex);
}
