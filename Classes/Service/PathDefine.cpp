/*
 * Puts together where the level table is fetched from: host and port are the local test server's
 * or come from the window settings, and the file name depends on the editor switch.
 */
#include "Classes/Service/PathDefine.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/app/Window.h"

std::string PathDefine::getHttpReqBase()
{
    constexpr std::string_view usualPort = "8801";
    // format() reads up to a terminating zero, which a string_view does not promise, hence the
    // std::string copies.
    const std::string host(TestData::s_testLocalServer ? TestData::s_testLocalServerIPString
                                                       : window::setting("server_host", "localhost"));
    const std::string port(TestData::s_testLocalServer ? usualPort : window::setting("server_port", usualPort));
    return QzStringUtil::format("http://%s:%s", host.c_str(), port.c_str());
}

std::string PathDefine::getUploadGuankiaDataFilename()
{
    return TestData::s_vqEditor ? "guankias_vq.xml" : s_guankiaFile;
}

std::string PathDefine::getDownloadGuankiaDataUrl()
{
    return getHttpReqBase() + "/download?filename=" + getUploadGuankiaDataFilename();
}
