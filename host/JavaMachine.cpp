/*
 * Runs the game's Java helper class in a Java machine inside this process, or takes its place
 * where that cannot be had. startJava() creates the machine, loads two classes from the jar and
 * ties their native methods to functions of this program. From then on RealJava calls static
 * methods of the helper by name and signature, and turns whatever they throw into log lines. If a
 * step fails, the caller gets a NoJava instead, so the answer is never null.
 */
#include "host/JavaMachine.h"
#include "engine/core/Log.h"

namespace {

// Refuses each call and leaves the answer as it was, so callers need no check for a missing Java.
class NoJava final : public JavaSide {
public:
    explicit NoJava(const std::string& reason)
    {
        writeLog("No Java (%s): the game plays without advertisements and store.", reason.c_str());
    }
    bool call(const char*, const char*, java::Arguments, java::Argument*) override { return false; }
    std::string read(java::Text) override { return {}; }
    void deliver() override {}
};

} // namespace

#ifndef BUILT_WITH_JAVA_HOME

std::unique_ptr<JavaSide> startJava(const JavaOptions&) { return std::make_unique<NoJava>("built without a JDK"); }

#else

#include "engine/app/Host.h"
#include "engine/app/Window.h"
#include "engine/core/Clock.h"
#include "engine/data/Files.h"
#include "host/Overlay.h"
#include <algorithm>
#include <clocale>
#include <cstdlib>
#include <cstring>
#include <dlfcn.h>
#include <jni.h>
#include <unistd.h>

namespace {

// A native method as Java declares it; the signature is in JNI's notation, where (I)V takes an int
// and answers nothing.
struct Native {
    const char* name;
    const char* signature;
    void* function = nullptr; // none: the game exports it
};

// These names serve twice, for the method in the class and for the exported symbol, so the
// spelling must stay as it is in both.
constexpr Native reports[] = {
    {"shareSuccess", "()V"},
    {"shareFailOrCancell", "()V"},
    {"videoADRequest", "()V"},
    {"videoADRequestResult", "(I)V"},
    {"videoADFinished", "()V"},
    {"videoADSkipped", "()V"},
    {"videoADFailed", "()V"},
    {"videoADShowSuccess", "()V"},
    {"videoADNotReady", "()V"},
    {"interstitialADFinished", "()V"},
    {"interstitialADFailed", "()V"},
    {"interstitialADShowSuccessCallback", "()V"},
    {"interstitialADNotReadyCallback", "()V"},
    {"purchaseSuccess", "()V"},
    {"purchaseFail", "()V"},
    {"purchaseRecover", "(Ljava/lang/String;)V"},
};
// JNI's own scheme for natives: the class with underscores for dots, then the method's name.
constexpr const char* exportPrefix = "Java_com_tolvane_helper_PlatformHelper_";

// This thread never returns to Java, so nothing else would free the references that a call makes.
class LocalReferences {
public:
    // Makes room for at least 32 references. Objects obtained during its life are gone afterwards,
    // so what is to last must be copied or made a global reference.
    explicit LocalReferences(JNIEnv* env) : m_env(env) { m_env->PushLocalFrame(32); }
    LocalReferences(const LocalReferences&) = delete;
    ~LocalReferences() { m_env->PopLocalFrame(nullptr); }

private:
    JNIEnv* m_env;
};

// Calls a method that answers an object. Null after an exception, which stays pending.
template <class... Args>
jobject ask(JNIEnv* env, jobject object, const char* method, const char* signature, Args... args)
{
    // Null and a pending exception pass straight through, so calls can be nested and only the last
    // answer needs a check.
    if (!object || env->ExceptionCheck())
        return nullptr;
    jobject answer =
        env->CallObjectMethod(object, env->GetMethodID(env->GetObjectClass(object), method, signature), args...);
    return env->ExceptionCheck() ? nullptr : answer;
}

template <class... Args>
jobject construct(JNIEnv* env, const char* className, const char* signature, Args... args)
{
    if (env->ExceptionCheck())
        return nullptr;
    jclass type = env->FindClass(className);
    return env->NewObject(type, env->GetMethodID(type, "<init>", signature), args...);
}

// Java decodes the bytes itself: its native interface takes neither emoji nor broken bytes as they are.
jobject toJava(JNIEnv* env, std::string_view utf8)
{
    const auto size = static_cast<jsize>(utf8.size());
    jbyteArray bytes = env->NewByteArray(size);
    env->SetByteArrayRegion(bytes, 0, size, reinterpret_cast<const jbyte*>(utf8.data()));
    // The name of the encoding may go through NewStringUTF(), as plain ASCII is the same in JNI's
    // variant of UTF-8.
    return construct(env, "java/lang/String", "([BLjava/lang/String;)V", bytes, env->NewStringUTF("UTF-8"));
}

// Up to the first zero byte; null is the empty text.
std::string fromJava(JNIEnv* env, jobject text, const char* charset = "UTF-8")
{
    // With an exception pending this also ends in the empty text, and the exception stays.
    auto bytes =
        static_cast<jbyteArray>(ask(env, text, "getBytes", "(Ljava/lang/String;)[B", env->NewStringUTF(charset)));
    if (!bytes)
        return {};
    std::string result(env->GetArrayLength(bytes), 0);
    env->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()), reinterpret_cast<jbyte*>(result.data()));
    return result.c_str();
}

// What was thrown, or "". One left pending would end the process at the next call.
std::string takeException(JNIEnv* env)
{
    if (!env->ExceptionCheck())
        return {};
    // The exception is cleared before toString() is called, since JNI allows no such call while
    // one is pending. toString() may throw as well, hence the second clearing. A thrown object
    // without a text still gives one, so that an empty result means that nothing was thrown.
    const LocalReferences references(env);
    jthrowable thrown = env->ExceptionOccurred();
    env->ExceptionClear();
    const std::string text = fromJava(env, ask(env, thrown, "toString", "()Ljava/lang/String;"));
    env->ExceptionClear();
    return text.empty() ? "an exception" : text;
}

// The natives of Desktop.java.
namespace desktop {

// Java is the caller of these functions and frees their local references when they return, so they
// need no LocalReferences.
jobject setting(JNIEnv* env, jclass, jobject name, jobject otherwise)
{
    return toJava(env, window::setting(fromJava(env, name), fromJava(env, otherwise)));
}
jobject dataFolder(JNIEnv* env, jclass) { return toJava(env, files::writableFolder()); }
jlong now(JNIEnv*, jclass) { return wallclock::milliseconds(); }
void showPanel(JNIEnv* env, jclass, jobject heading, jobject detail)
{
    service<Overlay>()->showPanel(fromJava(env, heading), fromJava(env, detail));
}
void showTip(JNIEnv* env, jclass, jobject text) { service<Overlay>()->showTip(fromJava(env, text)); }
// Both changes are called for, in this order, before Java goes on.
void leaveAndReturn(JNIEnv*, jclass)
{
    host::toBackground();
    host::toForeground();
}
void quit(JNIEnv*, jclass) { host::quit(); }
// The line is passed as an argument, not as the format, so a percent sign in it stays a percent
// sign.
void log(JNIEnv* env, jclass, jobject line) { writeLog("%s", fromJava(env, line).c_str()); }

// Each signature must fit its function's C++ types, as J does jlong; the cast hides any mismatch
// from the compiler. That cast also rules out constexpr.
const Native natives[] = {
    {"setting", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", reinterpret_cast<void*>(setting)},
    {"dataFolder", "()Ljava/lang/String;", reinterpret_cast<void*>(dataFolder)},
    {"now", "()J", reinterpret_cast<void*>(now)},
    {"showPanel", "(Ljava/lang/String;Ljava/lang/String;)V", reinterpret_cast<void*>(showPanel)},
    {"showTip", "(Ljava/lang/String;)V", reinterpret_cast<void*>(showTip)},
    {"leaveAndReturn", "()V", reinterpret_cast<void*>(leaveAndReturn)},
    {"quit", "()V", reinterpret_cast<void*>(quit)},
    {"log", "(Ljava/lang/String;)V", reinterpret_cast<void*>(log)},
};

} // namespace desktop

// Tries the given home, then JAVA_HOME, then the one known from the build. A folder whose library
// does not load is passed over, not treated as an error.
void* openLibrary(const std::string& home)
{
    const char* fromEnvironment = std::getenv("JAVA_HOME");
    for (const std::string& folder :
         {home, std::string(fromEnvironment ? fromEnvironment : ""), std::string(BUILT_WITH_JAVA_HOME)})
        if (void* library = folder.empty() ? nullptr : dlopen((folder + "/lib/server/libjvm.so").c_str(), RTLD_NOW))
            return library;
    return nullptr;
}

// The machine stays until the process ends: a second one could not be made.
JNIEnv* createMachine(const JavaOptions& options)
{
    void* library = openLibrary(options.home);
    // Looking the function up at run time lets the program start on a computer without Java.
    // decltype uses only its type and needs no linking.
    const auto create =
        reinterpret_cast<decltype(&JNI_CreateJavaVM)>(library ? dlsym(library, "JNI_CreateJavaVM") : nullptr);
    if (!create)
        return nullptr;

    // The machine is kept small: at most 32 MB of heap, the simplest collector and only the quick
    // compiler.
    std::vector<JavaVMOption> flags;
    for (const char* flag : {"-Xrs",   // Ctrl+C and its kin stay with the program
                             "-Xss8m", // else the game's own stack would be cut to Java's usual size
                             "-Xmx32m", "-XX:+UseSerialGC", "-XX:TieredStopAtLevel=1", "-XX:-UsePerfData"})
        flags.push_back({const_cast<char*>(flag), nullptr});
    if (options.checks)
        flags.push_back({const_cast<char*>("-Xcheck:jni"), nullptr});
    // The final JNI_TRUE has Java skip flags beginning with -X that it does not know, instead of
    // refusing to start.
    JavaVMInitArgs arguments = {JNI_VERSION_10, static_cast<jint>(flags.size()), flags.data(), JNI_TRUE};

    // Where the user's own options contradict those above, Java would end the process.
    unsetenv("JAVA_TOOL_OPTIONS");
    unsetenv("_JAVA_OPTIONS");

    // Java switches the process to the user's locale, in which the game would write 1,5 for 1.5.
    const std::string locale = std::setlocale(LC_ALL, nullptr);
    // For good it takes the encoding of file names from there. Over ssh and in containers that is often ASCII.
    const char* set = std::getenv("LC_ALL");
    // A copy, because setenv() may invalidate what getenv() returned. An empty LC_ALL counts as
    // unset, so the two need not be told apart when it is restored.
    const std::string usersChoice = set ? set : "";
    setenv("LC_ALL", "C.UTF-8", true);

    // Static, so that the function given to atexit(), which cannot capture anything, still reaches
    // it.
    static JavaVM* vm = nullptr;
    void* env = nullptr;
    const bool created = create(&vm, &env, &arguments) == JNI_OK;
    // Environment and locale are put back before the result is looked at, so a failed start leaves
    // neither changed.
    usersChoice.empty() ? unsetenv("LC_ALL") : setenv("LC_ALL", usersChoice.c_str(), true);
    std::setlocale(LC_ALL, locale.c_str());
    if (!created)
        return nullptr;
    std::atexit([] { vm->DestroyJavaVM(); }); // its threads must rest before its library is taken apart
    return static_cast<JNIEnv*>(env);
}

// The machine is started without a class path, so the jar gets a loader of its own. File and URI
// make the address, which escapes characters such as spaces. An exception stays pending for
// startJava() to report.
jobject makeClassLoader(JNIEnv* env, const std::string& jar)
{
    jobject file = construct(env, "java/io/File", "(Ljava/lang/String;)V", toJava(env, jar));
    jobject address = ask(env, ask(env, file, "toURI", "()Ljava/net/URI;"), "toURL", "()Ljava/net/URL;");
    if (!address)
        return nullptr;
    jobject addresses = env->NewObjectArray(1, env->FindClass("java/net/URL"), address);
    return construct(env, "java/net/URLClassLoader", "([Ljava/net/URL;)V", addresses);
}

// Null when the class or one of its natives is missing.
jclass loadClass(JNIEnv* env, jobject loader, std::string name, std::span<const Native> natives)
{
    if (env->ExceptionCheck())
        return nullptr;
    // A class loader wants dots where JNI writes slashes.
    std::ranges::replace(name, '/', '.');
    auto type =
        static_cast<jclass>(ask(env, loader, "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;", toJava(env, name)));
    for (const Native& native : natives) {
        const std::string symbol = std::string(exportPrefix) + native.name;
        const JNINativeMethod method = {const_cast<char*>(native.name), const_cast<char*>(native.signature),
                                        native.function ? native.function : dlsym(RTLD_DEFAULT, symbol.c_str())};
        // A native that the class does not declare leaves an exception pending; a symbol that the
        // program lacks leaves none. startJava() tells the two apart by that.
        if (!type || !method.fnPtr || env->RegisterNatives(type, &method, 1) != JNI_OK)
            return nullptr;
    }
    return type;
}

class RealJava final : public JavaSide {
public:
    // The caller's reference to the class ends with its frame, so a global one is kept. find()
    // already uses the other members here, which is why m_pump has to be declared last.
    RealJava(JNIEnv* env, jclass helper)
        : m_env(env), m_helper(static_cast<jclass>(env->NewGlobalRef(helper))), m_pump(find("pump", "()V"))
    {
    }
    ~RealJava() override { m_env->DeleteGlobalRef(m_helper); }

    // False if the method is missing or throws. The signature must end in V, Z or a class that is
    // a string, as other results are not told apart below.
    bool call(const char* method, const char* signature, java::Arguments arguments, java::Argument* answer) override
    {
        jmethodID found = find(method, signature);
        if (!found)
            return false;

        const LocalReferences references(m_env);
        std::vector<jvalue> values;
        for (const java::Argument& argument : arguments)
            values.push_back(std::visit([this](const auto& value) { return pack(value); }, argument));

        java::Argument result;
        // The character after the bracket is the type of the result: V in (I)V, L in
        // ()Ljava/lang/String;.
        switch (std::strchr(signature, ')')[1]) {
        case 'V':
            m_env->CallStaticVoidMethodA(m_helper, found, values.data());
            break;
        case 'Z':
            result = std::int32_t{m_env->CallStaticBooleanMethodA(m_helper, found, values.data())};
            break;
        default:
            // After an exception the returned object means nothing, so it is not read. Texts
            // answered here are converted to GB2312, while read() gives UTF-8.
            if (jobject text = m_env->CallStaticObjectMethodA(m_helper, found, values.data()); !m_env->ExceptionCheck())
                result = fromJava(m_env, text, "GB2312");
        }
        if (answer)
            *answer = std::move(result);
        return wentWell(method);
    }

    std::string read(java::Text text) override { return fromJava(m_env, static_cast<jobject>(text)); }

    void deliver() override
    {
        // The overlay gets its turn even if pump is missing or throws.
        if (m_pump)
            m_env->CallStaticVoidMethod(m_helper, m_pump);
        wentWell("pump");
        service<Overlay>()->keepOnScreen();
    }

private:
    jvalue pack(std::int32_t value) { return {.i = value}; }
    jvalue pack(std::int64_t value) { return {.j = value}; }
    jvalue pack(float value) { return {.f = value}; }
    jvalue pack(const std::string& value) { return {.l = toJava(m_env, value)}; }

    // Looks each method up once. A missing one is remembered as null, so its failure is logged
    // only the first time. The key, such as pump()V, keeps methods of the same name apart by
    // signature.
    jmethodID find(const char* method, const char* signature)
    {
        const auto [known, isNew] = m_methods.try_emplace(std::string(method) + signature);
        if (isNew) {
            known->second = m_env->GetStaticMethodID(m_helper, method, signature);
            wentWell(method);
        }
        return known->second;
    }

    // Also clears the exception, without which the next JNI call would not be allowed.
    bool wentWell(const char* method)
    {
        const std::string thrown = takeException(m_env);
        if (!thrown.empty())
            writeLog("The Java method %s failed: %s", method, thrown.c_str());
        return thrown.empty();
    }

    // Valid only on the thread that created the machine, so all calls must come from there.
    JNIEnv* m_env;
    jclass m_helper;
    TextMap<jmethodID> m_methods; // by name and signature; null: there is none
    jmethodID m_pump;
};

} // namespace

std::unique_ptr<JavaSide> startJava(const JavaOptions& options)
{
    if (options.home == "none")
        return std::make_unique<NoJava>("switched off");
    // Checked before the machine is started, which would be wasted without the jar.
    if (access(options.jar.c_str(), R_OK) != 0)
        return std::make_unique<NoJava>(options.jar + " is missing");
    // Static, so the machine is tried for once in a process, and a failure is remembered too.
    // Later calls cannot change its home or checks.
    static JNIEnv* const env = createMachine(options);
    if (!env)
        return std::make_unique<NoJava>("none was found");

    const LocalReferences references(env);
    jobject loader = makeClassLoader(env, options.jar);
    // Desktop's natives are in place before the helper class is even loaded. If the loader could
    // not be made, its exception makes loadClass() give up at once.
    if (loadClass(env, loader, "com/tolvane/helper/Desktop", desktop::natives))
        if (jclass helper = loadClass(env, loader, java::className, reports))
            return std::make_unique<RealJava>(env, helper);
    // This clears the exception as well as naming it. Without one, the cause is a symbol that
    // dlsym() did not find.
    const std::string thrown = takeException(env);
    return std::make_unique<NoJava>(thrown.empty() ? "the program does not export the game's reports" : thrown);
}

#endif
