/*
 * Calls methods on the Java side through the machine and turns their answers into C++ values, or
 * into nothing when the call fails.
 */
#include "engine/app/Java.h"
#include "engine/app/Machine.h"

namespace {

template <class T>
std::optional<T> ask(const char* method, const char* signature, java::Arguments arguments)
{
    java::Argument answer;
    // A missing method and an answer of another type look the same to the caller: no value.
    if (!machine().java->call(method, signature, arguments, &answer) || !std::holds_alternative<T>(answer))
        return std::nullopt;
    return std::get<T>(std::move(answer));
}

} // namespace

bool java::callVoid(const char* method, const char* signature, Arguments arguments)
{
    return machine().java->call(method, signature, arguments, nullptr);
}

std::optional<bool> java::callBool(const char* method, const char* signature, Arguments arguments)
{
    const std::optional<std::int32_t> answer = ask<std::int32_t>(method, signature, arguments);
    // A bool comes as an integer, so an answered false stays distinct from no answer.
    return answer ? std::optional(*answer != 0) : std::nullopt;
}

std::optional<std::string> java::callText(const char* method, const char* signature, Arguments arguments)
{
    return ask<std::string>(method, signature, arguments);
}

std::string java::read(Text text) { return machine().java->read(text); }
