/*
 * Calls static-looking helpers by name on the Java side, one wrapper for each combination of
 * arguments and result. Each wrapper adds the JNI signature that matches its parameters and passes
 * them to one of three helpers, for no result, a truth value or a text. The helpers first compare
 * the class name and make no call for a class other than the engine's.
 */
#include "Classes/Platform/ContactWithAndroid.h"
#include "engine/app/Java.h"

namespace {

// The engine reaches one class; in any other no method is found.
bool isKnown(std::string_view className) { return className == java::className; }

// Java has no unsigned int, so the bits are kept and the upper half turns negative: 4294967295
// arrives as -1.
std::int32_t asInt(unsigned number) { return static_cast<std::int32_t>(number); }

bool callVoid(const char* method, const char* className, const char* signature, java::Arguments arguments = {})
{
    // The result tells whether the call was made, not what the method did; another class name
    // gives false without a call.
    return isKnown(className) && java::callVoid(method, signature, arguments);
}

bool callBool(const char* method, const char* className, const char* signature, java::Arguments arguments = {})
{
    // A call that yields no value counts as false, so the caller cannot tell it from a method that
    // answered false.
    return isKnown(className) && java::callBool(method, signature, arguments).value_or(false);
}

std::string callText(const char* method, const char* className, const char* signature, java::Arguments arguments = {})
{
    // Likewise, an empty text may be the method's answer or the sign that there was none.
    return isKnown(className) ? java::callText(method, signature, arguments).value_or("") : "";
}

} // namespace

bool ContactWithAndroid::jniCommonVoidCall(const char* method, const char* className)
{
    // In a signature the parameters stand in the brackets and the result after them; V is no
    // result. It must match the Java method exactly, or the method is not found.
    return callVoid(method, className, "()V");
}

bool ContactWithAndroid::jniCommonVoidCallI(const char* method, const char* className, unsigned a)
{
    return callVoid(method, className, "(I)V", {asInt(a)});
}

bool ContactWithAndroid::jniCommonVoidCallII(const char* method, const char* className, unsigned a, unsigned b)
{
    return callVoid(method, className, "(II)V", {asInt(a), asInt(b)});
}

bool ContactWithAndroid::jniCommonVoidCallStr(const char* method, const char* className, Text a)
{
    return callVoid(method, className, "(Ljava/lang/String;)V", {a});
}

bool ContactWithAndroid::jniCommonVoidCallStrStr(const char* method, const char* className, Text a, Text b)
{
    return callVoid(method, className, "(Ljava/lang/String;Ljava/lang/String;)V", {a, b});
}

bool ContactWithAndroid::jniCommonVoidCallStrI(const char* method, const char* className, Text a, unsigned b)
{
    return callVoid(method, className, "(Ljava/lang/String;I)V", {a, asInt(b)});
}

bool ContactWithAndroid::jniCommonVoidCallStrL(const char* method, const char* className, Text a, std::int64_t b)
{
    // J is Java's 64-bit long, so the number goes through whole, without asInt().
    return callVoid(method, className, "(Ljava/lang/String;J)V", {a, b});
}

bool ContactWithAndroid::jniCommonVoidCallStrStrII(const char* method, const char* className, Text a, Text b,
                                                   unsigned c, unsigned d)
{
    // The arguments must follow the order of the signature: two texts, then two ints.
    return callVoid(method, className, "(Ljava/lang/String;Ljava/lang/String;II)V", {a, b, asInt(c), asInt(d)});
}

bool ContactWithAndroid::jniCommonVoidCallIIFStr(const char* method, const char* className, unsigned a, unsigned b,
                                                 float c, Text d)
{
    // F is a float, which is passed as it is between the ints and the text.
    return callVoid(method, className, "(IIFLjava/lang/String;)V", {asInt(a), asInt(b), c, d});
}

bool ContactWithAndroid::jniCommonBoolCall(const char* method, const char* className)
{
    // Z is Java's boolean; B would mean a byte.
    return callBool(method, className, "()Z");
}

bool ContactWithAndroid::jniCommonBoolCallI(const char* method, const char* className, unsigned a)
{
    return callBool(method, className, "(I)Z", {asInt(a)});
}

bool ContactWithAndroid::jniCommonBoolCallStr(const char* method, const char* className, Text a)
{
    return callBool(method, className, "(Ljava/lang/String;)Z", {a});
}

std::string ContactWithAndroid::jniCommonStringCall(const char* method, const char* className)
{
    return callText(method, className, "()Ljava/lang/String;");
}

std::string ContactWithAndroid::jniCommonStringCallStrStr(const char* method, const char* className, Text a, Text b)
{
    return callText(method, className, "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", {a, b});
}
