/*
 * Encodes each file of the tool folder's "xml" whose name contains "xml" or "txt" and saves the
 * result under the same name; the sources stay as they are.
 */
#include "Classes/Util/Developer/FileEncryption.h"
#include "Classes/Util/Developer/ToolFolder.h"
#include "Classes/Util/Developer/qzbase64.h"
#include "Classes/Util/QzFileUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/data/Files.h"

void FileEncryption::encryptXMLFiles()
{
    const std::string folder = toolPath("xml/");
    for (const std::string& name : QzFileUtil::getDirectoryFiles(folder, false))
        if (QzStringUtil::isSubStrExisted(name, "xml") || QzStringUtil::isSubStrExisted(name, "txt"))
            saveToolFile("xml_encrytion/xml/" + name, qzbase64::encode(files::readText(folder + name)));
}
