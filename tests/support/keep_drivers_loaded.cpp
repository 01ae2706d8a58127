// The software GL driver keeps a few bytes until the process ends. Were it unloaded before the leak
// check, the report would name no module and no suppression could match it.
extern "C" int dlclose(void*) { return 0; }

// Fontconfig keeps its rules behind offsets in place of pointers: the leak check can't follow these.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }
