#pragma once
#include <string>

// Where the level table lies on the game's own web server. The loading scene fetches it from there when told to.
class PathDefine {
public:
    static constexpr const char* s_guankiaFile = "guankias.xml";

    static std::string getHttpReqBase(); // without a slash at the end
    static std::string getUploadGuankiaDataFilename();
    static std::string getDownloadGuankiaDataUrl();
};
