// What the leak sanitizer finds in libraries is not ours to mend.
extern "C" const char* __lsan_default_suppressions() { return "leak:libSDL2\n"; }

// The sanitizer guesses where a loaded driver's thread-local memory begins. One process in some hundred
// guesses wrong, and then its search for leaks crashes ("Tracer caught signal 11"). Without the guess nothing
// of ours is missed.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// The software renderer keeps its own threads in step by means that the thread sanitizer does not see.
extern "C" const char* __tsan_default_suppressions() { return "race:swrast_dri.so\n"; }
