// The software GL driver keeps a few bytes until the process ends. Were it unloaded before the leak
// check, the report would name no module and no suppression could match it.
extern "C" int dlclose(void*) { return 0; }

// Clang 14 misreads a thread-local block that lies at 16 modulo 4096, and the leak checker then crashes on it. Leaks
// are found without following these blocks too.
//
// A third of a test's time goes to fresh memory: freed memory comes back sooner than the sanitizer would have it.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:quarantine_size_mb=16:malloc_context_size=16:"
           "allocator_release_to_os_interval_ms=-1";
}
