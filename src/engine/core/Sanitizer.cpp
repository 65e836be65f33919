// For builds with the address sanitizer: leaks are not looked for. The world lives until the process ends, and graphics drivers
// keep what they allocate.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }
