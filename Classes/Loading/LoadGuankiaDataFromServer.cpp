/*
 * Asks the server for the level table and hands any text that arrives to GuankiaInfoSer, then
 * reports back through one of two callbacks. The time record opened before the request is closed
 * in both answers, so a new way out has to close it too.
 */
#include "Classes/Loading/LoadGuankiaDataFromServer.h"
#include "Classes/Service/PathDefine.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzHttpClient.h"
#include "Classes/Util/QzTimeRecord.h"
#include "engine/data/Files.h"

void LoadGuankiaDataFromServer::load(Function<void()> onComplete, Function<void()> onFail)
{
    static constexpr std::string_view probe = "LoadGuankiaDataFromServer";
    constexpr int timeOutSeconds = 3;

    const auto onAnswer = [onComplete](const std::string& body) {
        QzTimeRecord::end(probe);
        // An empty body leaves the table as it is, yet counts as an answer: onComplete runs, not
        // onFail.
        if (!body.empty())
            GuankiaInfoSer::getInstance()->acceptDownloadedTable(body);
        LogUtil::log("LoadGuankiaDataFromServer load complete:%u", unsigned(body.size()));
        onComplete();
    };
    const auto onNoAnswer = [onFail] {
        QzTimeRecord::end(probe);
        LogUtil::log("LoadGuankiaDataFromServer load fail.....");
        onFail();
    };

    QzTimeRecord::start(probe);
    LogUtil::log("##GUANKIA_INFO_PATH:%s%s", files::writableFolder().c_str(), PathDefine::s_guankiaFile);
    QzHttpClient::getInstance()->HttpGet(PathDefine::getDownloadGuankiaDataUrl(), "GuankiaData", onAnswer, onNoAnswer,
                                         timeOutSeconds);
}
