#pragma once
#include "engine/core/Object.h"
#include <cstdint>
#include <string>

// Static Java methods by the shape of their signature; PlatformHelper is built on these. Each takes the
// method's name, its class and its arguments. A method that is not there answers false or the empty
// text, and those without a result answer whether they were there.
class ContactWithAndroid : public Object {
public:
    using Text = const std::string&;

    static ContactWithAndroid* getInstance() { return service<ContactWithAndroid>(); }

    bool jniCommonVoidCall(const char* method, const char* className);
    bool jniCommonVoidCallI(const char* method, const char* className, unsigned a);
    bool jniCommonVoidCallII(const char* method, const char* className, unsigned a, unsigned b);
    bool jniCommonVoidCallStr(const char* method, const char* className, Text a);
    bool jniCommonVoidCallStrStr(const char* method, const char* className, Text a, Text b);
    bool jniCommonVoidCallStrI(const char* method, const char* className, Text a, unsigned b);
    bool jniCommonVoidCallStrL(const char* method, const char* className, Text a, std::int64_t b);
    bool jniCommonVoidCallStrStrII(const char* method, const char* className, Text a, Text b, unsigned c, unsigned d);
    bool jniCommonVoidCallIIFStr(const char* method, const char* className, unsigned a, unsigned b, float c, Text d);

    bool jniCommonBoolCall(const char* method, const char* className);
    bool jniCommonBoolCallI(const char* method, const char* className, unsigned a);
    bool jniCommonBoolCallStr(const char* method, const char* className, Text a);

    // The answers are GB2312.
    std::string jniCommonStringCall(const char* method, const char* className);
    std::string jniCommonStringCallStrStr(const char* method, const char* className, Text a, Text b);
};
