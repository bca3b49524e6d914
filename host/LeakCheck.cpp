// What the address sanitizer must know of the libraries that the host loads at run time.
#ifdef __SANITIZE_ADDRESS__

// It misreads the thread-local storage of graphics drivers and of Java, and crashes on it.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// Java keeps its pointers where the check cannot see them. D-Bus forgets some on a desktop without a session bus.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libjvm.so\nleak:libjava.so\nleak:libzip.so\nleak:libdbus-1.so\n";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

#endif
