#include "Classes/Service/PathDefine.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Test/TestData.h"

std::string PathDefine::getUploadGuankiaDataFilename()
{
    return TestData::s_vqEditor ? "guankias_vq.xml" : s_guankiaFile;
}

std::string PathDefine::getDownloadGuankiaDataUrl()
{
    return GlobalHelper::getHttpReqBase() + "/download?filename=" + getUploadGuankiaDataFilename();
}
