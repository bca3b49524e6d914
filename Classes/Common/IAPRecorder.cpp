#include "Classes/Common/IAPRecorder.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/LogUtil.h"
#include "engine/data/Store.h"

namespace {

std::string journalKey(const std::string& productId) { return "dLDKeyIAPJournal_" + productId; }

bool isOpen(const std::string& productId) { return LocalDataSer::getInstance()->getValue(journalKey(productId)) != 0; }

} // namespace

void IAPRecorder::onIAPStart(const std::string& productId)
{
    m_lastProductId = productId;
    LocalDataSer::getInstance()->setValue(journalKey(productId), 1);
}

void IAPRecorder::onIAPEnd(const std::string& productId)
{
    if (isOpen(productId))
        LocalDataSer::getInstance()->setValue(journalKey(productId), 0);
}

void IAPRecorder::checkUnsettledIAP(const std::string& productId)
{
    if (!isOpen(productId)) {
        LogUtil::log("The purchase of %s is settled already", productId.c_str());
        return;
    }
    const store::Transaction together;
    IAPResultFunctions::dealWithIAPResult(productId);
    onIAPEnd(productId);
}
