// The software GL driver keeps a few bytes until the process ends. Were it unloaded before the leak
// check, the report would name no module and no suppression could match it.
extern "C" int dlclose(void*) { return 0; }
