/*
 * Keeps one stored entry per product id, so that goods are given once for each purchase begun. A
 * start writes begun, a payment report lifts a begun entry to paid, and the end settles whatever
 * is open and answers whether it was. checkUnsettledIAP grants only on that answer, so a second
 * report finds the entry settled and gives nothing.
 */
#include "Classes/Common/IAPRecorder.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/LogUtil.h"
#include "engine/data/Store.h"

namespace {

// These numbers lie in the saved data, so reordering them would change what existing entries mean.
enum Entry { settled, begun, paid }; // stored

std::string journalKey(const std::string& productId) { return "dLDKeyIAPJournal_" + productId; }
int readEntry(const std::string& productId) { return LocalDataSer::getInstance()->getValue(journalKey(productId)); }

void writeEntry(const std::string& productId, Entry entry)
{
    LocalDataSer::getInstance()->setValue(journalKey(productId), entry);
}

} // namespace

void IAPRecorder::onIAPStart(const std::string& productId)
{
    m_lastProductId = productId;
    writeEntry(productId, begun);
}

void IAPRecorder::onIAPPaid(const std::string& productId)
{
    // A settled entry stays settled; otherwise goods already given would count as owed again.
    if (readEntry(productId) == begun)
        writeEntry(productId, paid);
}

bool IAPRecorder::onIAPEnd(const std::string& productId)
{
    if (readEntry(productId) == settled)
        return false;
    writeEntry(productId, settled);
    return true;
}

bool IAPRecorder::isAwaitingStore() const { return readEntry(m_lastProductId) == begun; }

bool IAPRecorder::isOwed(const std::string& productId) const { return readEntry(productId) == paid; }

void IAPRecorder::checkUnsettledIAP(const std::string& productId)
{
    // Lives until the function returns, and so spans both the settling and the grant.
    const store::Transaction together;
    if (onIAPEnd(productId))
        IAPResultFunctions::dealWithIAPResult(productId);
    else
        LogUtil::log("The purchase of %s is settled already", productId.c_str());
}
