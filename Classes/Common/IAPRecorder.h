#pragma once
#include "engine/core/Object.h"
#include <string>

// The journal of purchases that were begun and whose goods are not given yet. It outlives the process:
// at the next start the store names what was paid for, and only what still stands here is given.
class IAPRecorder : public Object {
public:
    static IAPRecorder* getInstance() { return service<IAPRecorder>(); }

    void onIAPStart(const std::string& productId);
    void onIAPPaid(const std::string& productId);
    bool onIAPEnd(const std::string& productId); // answers whether it was still open
    void onLastIAPEnd() { onIAPEnd(m_lastProductId); }
    const std::string& getLastProductId() const { return m_lastProductId; }
    bool isAwaitingStore() const; // which has not reported on the last product yet

    bool isOwed(const std::string& productId) const;      // paid for, as far as the game has heard, and not given
    void checkUnsettledIAP(const std::string& productId); // the store says that it was paid for

private:
    std::string m_lastProductId;
};
