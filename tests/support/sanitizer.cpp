// What the leak sanitizer finds in libraries is not ours to mend.
extern "C" const char* __lsan_default_suppressions() { return "leak:libSDL2\nleak:libdbus\n"; }

// The sanitizer guesses where a loaded driver's thread-local memory begins. One process in some hundred
// guesses wrong, and then its search for leaks crashes ("Tracer caught signal 11"). Without the guess nothing
// of ours is missed.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
