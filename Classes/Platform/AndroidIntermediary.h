#pragma once
#include "engine/app/Java.h"
#include "engine/core/Function.h"

// Where the Java side's reports meet the game. PlatformHelper leaves the functions of the last request of
// each kind in these slots; the exported functions below fire them. A slot stays filled until the next request.
class AndroidIntermediary : public Object {
public:
    static AndroidIntermediary* getInstance() { return service<AndroidIntermediary>(); }

    // Delayed: a copy runs 0.1 s later as an action of the running scene, and not at all if that scene
    // goes first, since such functions point into it.
    static void callCallbackFunc(const Function<void()>& callback, bool delayed);

    // A purchase's closing reports, which also keep the journal.
    void onPurchaseSuccess();
    void onPurchaseFail();

    Function<void()> videoADFinishCallback;
    Function<void()> videoADFailCallback;
    Function<void()> videoADSkipCallback;
    Function<void()> videoADShowSuccessCallback;
    Function<void()> videoADNotReadyCallback;

    Function<void()> interstitialADFinishCallback;
    Function<void()> interstitialADFailCallback;
    Function<void()> interstitialADShowSuccessCallback;
    Function<void()> interstitialADNotReadyCallback;

    Function<void()> purchaseSuccessCallback;
    Function<void()> purchaseFailCallback;
    Function<void()> purchaseSettledCallback; // a success whose goods have been given meanwhile
};

// The native methods of the Java class, called on the game's thread only. The first two arguments are
// Java's environment and the class, for which the game has no use.
extern "C" {
void Java_com_tolvane_helper_PlatformHelper_shareSuccess(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_shareFailOrCancell(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_videoADRequest(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_videoADRequestResult(void*, void*, std::int32_t code);
void Java_com_tolvane_helper_PlatformHelper_videoADFinished(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_videoADSkipped(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_videoADFailed(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_videoADNotReady(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_interstitialADFinished(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_interstitialADFailed(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_interstitialADShowSuccessCallback(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_interstitialADNotReadyCallback(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_purchaseSuccess(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_purchaseFail(void*, void*);
void Java_com_tolvane_helper_PlatformHelper_purchaseRecover(void*, void*, java::Text productId);
}
