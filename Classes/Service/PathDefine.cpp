#include "Classes/Service/PathDefine.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/app/Window.h"

std::string PathDefine::getHttpReqBase()
{
    const std::string host(TestData::s_testLocalServer ? TestData::s_testLocalServerIPString
                                                       : window::setting("server_host", "localhost"));
    return QzStringUtil::format("http://%s:8801", host.c_str());
}

std::string PathDefine::getUploadGuankiaDataFilename()
{
    return TestData::s_vqEditor ? "guankias_vq.xml" : s_guankiaFile;
}

std::string PathDefine::getDownloadGuankiaDataUrl()
{
    return getHttpReqBase() + "/download?filename=" + getUploadGuankiaDataFilename();
}
