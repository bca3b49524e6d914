#include "Classes/Service/PathDefine.h"
#include "Classes/Test/TestData.h"
#include "engine/app/Window.h"

std::string PathDefine::getUploadGuankiaDataFilename()
{
    return TestData::s_vqEditor ? "guankias_vq.xml" : s_guankiaFile;
}

std::string PathDefine::getDownloadGuankiaDataUrl()
{
    return std::string(window::setting("level.server")) + "/download?filename=" + getUploadGuankiaDataFilename();
}
