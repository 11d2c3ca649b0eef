// What the leak sanitizer finds in libraries is not ours to mend.
extern "C" const char* __lsan_default_suppressions() { return "leak:libSDL2\n"; }
