#pragma once
#include "engine/core/Function.h"
#include <string>

// One purchase as PlatformHelper hands it to the store: what is bought, and what follows each result.
// The bridge copies the functions out of it; success(), fail() and complete() are for a store that keeps
// the request itself, and deliver each result once.
class IAPParmas {
public:
    struct Callbacks {
        Function<void()> onSuccess;
        Function<void()> onFail;
        Function<void()> onComplete; // after either
    };

    IAPParmas(Callbacks callbacks, std::string shopName, std::string productId, std::string dollars, bool recover);

    Function<void()> getSuccessCallback() const { return m_callbacks.onSuccess; }
    void setSuccessCallback(Function<void()> callback) { m_callbacks.onSuccess = std::move(callback); }
    Function<void()> getFailCallback() const { return m_callbacks.onFail; }
    Function<void()> getCompleteCallback() const { return m_callbacks.onComplete; }
    const std::string& getShopName() const { return m_shopName; }
    const std::string& getShopID() const { return m_productId; }
    const std::string& getDallor() const { return m_dollars; }
    bool getRecoverEnable() const { return m_recover; }

    bool success(const std::string& productId); // false for another product, and the second time
    void fail();
    void complete();

private:
    Callbacks m_callbacks;
    std::string m_shopName;
    std::string m_productId;
    std::string m_dollars;
    bool m_recover;
    bool m_failed = false;
    bool m_succeeded = false;
    bool m_completed = false;
};
