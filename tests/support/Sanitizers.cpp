// The system's drawing and sound drivers keep memory until the process ends; that is no leak of the client.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri\nleak:libEGL\nleak:libLLVM\nleak:libdbus\nleak:libopenal\n";
}

extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

// The sanitizer guesses the bounds of a loaded driver's thread-local data, and its leak check crashes on a wrong guess.
// The checks of pointers stop with an illegal instruction, which is reported with its stack.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:handle_sigill=1:detect_stack_use_after_return=0:quarantine_size_mb=32";
}
