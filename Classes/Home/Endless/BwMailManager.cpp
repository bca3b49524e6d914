/*
 * Reads the tips from their table on creation and again at each change of language, with "[HH]"
 * turned into a line break.
 */
#include "Classes/Home/Endless/BwMailManager.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/QzStringUtil.h"

BwMailManager::BwMailManager()
{
    load();
    LanguageService::getInstance()->pushLanguageChangeFunc({this, &BwMailManager::load});
}

void BwMailManager::load()
{
    // Without this a change of language would append the new texts to the old ones.
    m_tips.clear();
    for (const TableRow& row : Table("mail_tips.xml"))
        m_tips.push_back(QzStringUtil::replaceString(row.translated("tips"), "[HH]", "\n"));
}
