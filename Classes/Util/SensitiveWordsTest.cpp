/*
 * Builds a word tree from a comma-separated file and checks texts against it, except under one
 * version setting, where the platform helper is asked instead.
 */
#include "Classes/Util/SensitiveWordsTest.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"

WordsFilterTree SensitiveWordsTest::createWordsFilterTree()
{
    return WordsFilterTree(QzStringUtil::splitString(files::readText("sensitive_words.txt"), ","));
}

void SensitiveWordsTest::verifySensitiveWordsAsyn(const std::string& text, const Function<void(bool)>& onAnswer) const
{
    // A single hit refuses the text, so the shortest match is enough here.
    if (GameDefineData::s_currentProoxyVersion == GameDefineData::velmora)
        PlatformHelper::getInstance()->verifySensitiveWordsAsyn(text, onAnswer);
    else
        onAnswer(m_tree.findAllSensitiveWords(text, WordsFilterTree::Match::shortest).empty());
}

void SensitiveWordsTest::test() const
{
    // The tree matches consecutive bytes, so a space inside a word would hide it.
    const std::string phrase = QzStringUtil::removeSpace("我是 管理 员，出售 外 挂");
    for (const std::string& word : m_tree.findAllSensitiveWords(phrase, WordsFilterTree::Match::shortest))
        writeLog("##sensitive_words:%s", word.c_str());
}
