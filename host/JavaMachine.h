#pragma once
#include "engine/app/Machine.h"
#include <memory>

struct JavaOptions {
    std::string jar;     // our classes
    std::string home;    // of the Java to use. "": JAVA_HOME, else the one that built the jar; "none": no Java
    bool checks = false; // the machine watches every use of its native interface; for tests
};

// The Java side, on a real Java machine that is looked for now and runs on the calling thread. A process
// has one machine, but each call loads our classes afresh. Where there is no Java, one log line says so
// and the side that is returned finds no method.
std::unique_ptr<JavaSide> startJava(const JavaOptions& options);
