#pragma once
#include <string>
#include <string_view>

// The engine log: always on, one line a call.
__attribute__((format(printf, 1, 2))) void writeLog(const char* format, ...);

// Notes a broken assumption with the place that the caller names, and goes on, in every build.
void reportAssertion(const char* file, const char* function, int line);

void writePhoneLog(int priority, const char* tag, std::string_view text); // standard error on a desktop
void sendToConsole(std::string_view text);                                // to connected clients, if any

void copyLogTo(std::string* lines); // for tests; null ends it
