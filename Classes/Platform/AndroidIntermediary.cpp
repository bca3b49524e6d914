/*
 * Passes the Java side's reports on to the functions that the last request left in the slots.
 * Reports that close a video or an interstitial wait a moment on the running scene, while those of
 * a successful showing or of an advertisement not being ready are passed on at once. Purchases
 * also go through the recorder, which decides whether the goods are still to be given.
 */
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/IAPRecorder.h"
#include "engine/data/Store.h"
#include "engine/node/Stage.h"

namespace {

constexpr float reportDelay = 0.1f;

using Slot = Function<void()> AndroidIntermediary::*;

void fireNow(Slot slot) { AndroidIntermediary::callCallbackFunc(AndroidIntermediary::getInstance()->*slot, false); }
void fireSoon(Slot slot) { AndroidIntermediary::callCallbackFunc(AndroidIntermediary::getInstance()->*slot, true); }

} // namespace

void AndroidIntermediary::callCallbackFunc(const Function<void()>& callback, bool delayed)
{
    // Without a scene there is nothing to carry the delay, so the function runs at once even if a
    // delay was asked for.
    if (!delayed || !stage::scene())
        callback();
    else if (callback)
        stage::scene()->run({wait(reportDelay), call(callback)});
}

// The journal entry goes in one write with the goods. Whatever cuts the purchase off before that, a new
// scene or the end of the process, leaves the entry for the next start, or the next request of that product,
// to settle.
void AndroidIntermediary::onPurchaseSuccess()
{
    // The id is read now and kept, since another purchase may have become the last one by the time
    // the delayed part runs.
    const std::string productId = IAPRecorder::getInstance()->getLastProductId();
    IAPRecorder::getInstance()->onIAPPaid(productId);
    // The functions are copied into the closure, so a new request that refills the slots during
    // the delay does not change what this purchase calls.
    callCallbackFunc(
        [productId, giveGoods = purchaseSuccessCallback, onSettled = purchaseSettledCallback] {
            // The transaction needs its name: it lasts until the closure ends and so spans both
            // onIAPEnd() and the giving of the goods.
            const store::Transaction together;
            // Only a true result gives the goods; otherwise the purchase is reported as settled,
            // so that nothing is given twice.
            if (IAPRecorder::getInstance()->onIAPEnd(productId))
                giveGoods();
            else
                onSettled();
        },
        true);
}

void AndroidIntermediary::onPurchaseFail()
{
    callCallbackFunc(purchaseFailCallback, true);
    // With a running scene this comes before the fail function, which is still waiting out its
    // delay.
    IAPRecorder::getInstance()->onLastIAPEnd();
}

void Java_com_tolvane_helper_PlatformHelper_shareSuccess(void*, void*) {}

void Java_com_tolvane_helper_PlatformHelper_shareFailOrCancell(void*, void*) {}

void Java_com_tolvane_helper_PlatformHelper_videoADRequest(void*, void*)
{
    VelmoraEventMgr::getInstance()->eventADRequest();
}

void Java_com_tolvane_helper_PlatformHelper_videoADRequestResult(void*, void*, std::int32_t code)
{
    VelmoraEventMgr::getInstance()->eventADSend(std::to_string(code));
}

void Java_com_tolvane_helper_PlatformHelper_videoADFinished(void*, void*)
{
    fireSoon(&AndroidIntermediary::videoADFinishCallback);
}

void Java_com_tolvane_helper_PlatformHelper_videoADSkipped(void*, void*)
{
    fireSoon(&AndroidIntermediary::videoADSkipCallback);
}

void Java_com_tolvane_helper_PlatformHelper_videoADFailed(void*, void*)
{
    fireSoon(&AndroidIntermediary::videoADFailCallback);
}

void Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess(void*, void*)
{
    fireNow(&AndroidIntermediary::videoADShowSuccessCallback);
}

void Java_com_tolvane_helper_PlatformHelper_videoADNotReady(void*, void*)
{
    fireNow(&AndroidIntermediary::videoADNotReadyCallback);
}

void Java_com_tolvane_helper_PlatformHelper_interstitialADFinished(void*, void*)
{
    fireSoon(&AndroidIntermediary::interstitialADFinishCallback);
}

void Java_com_tolvane_helper_PlatformHelper_interstitialADFailed(void*, void*)
{
    fireSoon(&AndroidIntermediary::interstitialADFailCallback);
}

void Java_com_tolvane_helper_PlatformHelper_interstitialADShowSuccessCallback(void*, void*)
{
    fireNow(&AndroidIntermediary::interstitialADShowSuccessCallback);
}

void Java_com_tolvane_helper_PlatformHelper_interstitialADNotReadyCallback(void*, void*)
{
    fireNow(&AndroidIntermediary::interstitialADNotReadyCallback);
}

void Java_com_tolvane_helper_PlatformHelper_purchaseSuccess(void*, void*)
{
    AndroidIntermediary::getInstance()->onPurchaseSuccess();
}

void Java_com_tolvane_helper_PlatformHelper_purchaseFail(void*, void*)
{
    AndroidIntermediary::getInstance()->onPurchaseFail();
}

void Java_com_tolvane_helper_PlatformHelper_purchaseRecover(void*, void*, java::Text productId)
{
    // A recovered purchase goes to the recorder by its product id and does not touch the purchase
    // slots here.
    IAPRecorder::getInstance()->checkUnsettledIAP(java::read(productId));
}
