/*
 * Passes a purchase's outcome to its callbacks: success() and fail() each set their own flag, call
 * out, and then go through complete(), whose flag lets onComplete run once even if both arrive.
 */
#include "Classes/Platform/IAPParmas.h"
#include "Classes/Util/LogUtil.h"

IAPParmas::IAPParmas(Callbacks callbacks, std::string shopName, std::string productId, std::string dollars,
                     bool recover)
    : m_callbacks(std::move(callbacks)), m_shopName(std::move(shopName)), m_productId(std::move(productId)),
      m_dollars(std::move(dollars)), m_recover(recover)
{
}

bool IAPParmas::success(const std::string& productId)
{
    LogUtil::log("bw_iap success:%s", productId.c_str());
    if (m_succeeded || productId != m_productId)
        return false;
    // Set before calling out, so a repeated report from inside onSuccess is refused.
    m_succeeded = true;
    m_callbacks.onSuccess();
    complete();
    return true;
}

void IAPParmas::fail()
{
    LogUtil::log("bw_iap fail");
    if (std::exchange(m_failed, true))
        return;
    m_callbacks.onFail();
    complete();
}

void IAPParmas::complete()
{
    LogUtil::log("bw_iap complete");
    if (!std::exchange(m_completed, true))
        m_callbacks.onComplete();
}
