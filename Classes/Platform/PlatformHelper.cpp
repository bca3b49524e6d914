/*
 * Turns the game's requests into static Java calls through ContactWithAndroid. Where the result
 * comes later, the functions to run are left in the slots of AndroidIntermediary; videos,
 * interstitials and purchases have separate slots, and a new request of one kind replaces the
 * functions of the one before. Purchases also keep state here: m_patienceWithStore is both the
 * time limit and the sign that the loading panel is up. A Java method is found by the name and
 * argument shape given here, so a change on one side alone reaches nobody.
 */
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/CurrencyConversion.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/IAPRecorder.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Platform/ContactWithAndroid.h"
#include "Classes/Platform/IAPParmas.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/app/Window.h"
#include "engine/node/Stage.h"

namespace {

using java::className;

constexpr float secondsForStore = 60; // of the game's own frames, so not those behind the store's page

ContactWithAndroid* contact() { return ContactWithAndroid::getInstance(); }

void apologiseForPurchase() { ToastUtil::showToastCenter(LanguageService::getText("购买失败，请稍后再试"), 0, false); }

} // namespace

void PlatformHelper::requestPermission() { contact()->jniCommonVoidCall("requestPermission", className); }

void PlatformHelper::initOnLoadStart()
{
    const int tag = LocalDataSer::getInstance()->getValue(LocalDataType::abTestTag);
    contact()->jniCommonVoidCallI("initPlatform", className, tag);
}

void PlatformHelper::initOnLoadComplete() { contact()->jniCommonVoidCall("initOnLoadComplete", className); }

void PlatformHelper::onFirstPageEnter() { contact()->jniCommonVoidCall("onFirstPageEnter", className); }

void PlatformHelper::quitGame()
{
    contact()->jniCommonVoidCallStr("quitGame", className, LanguageService::getText("再按一次退出游戏"));
}

void PlatformHelper::vibrate() { contact()->jniCommonVoidCall("vibrate", className); }

void PlatformHelper::comment() { contact()->jniCommonVoidCall("comment", className); }

void PlatformHelper::openURL(const std::string& address)
{
    contact()->jniCommonVoidCallStr("openURL", className, address);
}

bool PlatformHelper::isMoreGameButtonActive()
{
    return contact()->jniCommonBoolCall("isMoreGameButtonActive", className);
}

void PlatformHelper::showMoreGamePage() { contact()->jniCommonVoidCall("showMoreGamePage", className); }

void PlatformHelper::eventBw(const std::string& name) { contact()->jniCommonVoidCallStr("event_bw", className, name); }

void PlatformHelper::eventVq(const std::string& name, const std::string& json)
{
    contact()->jniCommonVoidCallStrStr("event", className, name, json);
}

std::string PlatformHelper::getOnlineValue(const std::string& key, const std::string& otherwise)
{
    // The fallback is handed to Java, which has to apply it. If the Java method is not there, the
    // answer is the empty text and not `otherwise`.
    return contact()->jniCommonStringCallStrStr("getOnlineValue", className, key, otherwise);
}

int PlatformHelper::getOnlineIntValue(const std::string& key, int otherwise)
{
    // The text is tested for emptiness, not the number for zero, so a value of "0" set from afar
    // stays 0 and is not replaced by `otherwise`.
    const Value value(getOnlineValue(key, ""));
    return value.asText().empty() ? otherwise : value.asInt();
}

std::string PlatformHelper::getChannelName() { return contact()->jniCommonStringCall("getChannelName", className); }

std::string PlatformHelper::getVqRWADID() { return std::string(window::setting("video_unit_id")); }

void PlatformHelper::verifySensitiveWordsAsyn(const std::string& text, const Function<void(bool)>& onAnswer)
{
    // Despite the name, the answer is given before this method returns, so whatever onAnswer
    // touches must be ready at the call. A missing Java method counts as a refusal.
    onAnswer(contact()->jniCommonBoolCallStr("verifySensitiveWords", className, text));
}

// A request that reached nobody would never be answered, and the screen would wait for ever. So the
// three kinds of request report their own failure then.
void PlatformHelper::showVideo(const RWADParams& request)
{
    AndroidIntermediary& slots = *AndroidIntermediary::getInstance();
    slots.videoADFinishCallback = request.onFinish;
    slots.videoADFailCallback = request.onFail;
    slots.videoADSkipCallback = request.onSkip;
    slots.videoADShowSuccessCallback = request.onShowSuccess;
    slots.videoADNotReadyCallback = request.onNotReady;

    // The two Java methods share a name and differ in their argument. For velmora the position's
    // name is sent and request.platform is not used; otherwise the network's number is sent and
    // the position is not.
    const bool asked =
        GameDefineData::s_currentProoxyVersion == GameDefineData::velmora
            ? contact()->jniCommonVoidCallStr("showVideo", className,
                                              VelmoraEventMgr::getInstance()->getADPositionName(request.position))
            : contact()->jniCommonVoidCallI("showVideo", className, static_cast<unsigned>(request.platform));
    if (!asked)
        AndroidIntermediary::callCallbackFunc(request.onFail, true);
}

bool PlatformHelper::isVideoActive() { return contact()->jniCommonBoolCall("isVideoActive", className); }

bool PlatformHelper::isLoadingAD() { return contact()->jniCommonBoolCall("isLoadingAD", className); }

void PlatformHelper::showInterstitial(const IntlADParams& request)
{
    AndroidIntermediary& slots = *AndroidIntermediary::getInstance();
    slots.interstitialADFinishCallback = request.onFinish;
    slots.interstitialADFailCallback = request.onFail;
    slots.interstitialADShowSuccessCallback = request.onShowSuccess;
    slots.interstitialADNotReadyCallback = request.onNotReady;

    // Java receives the enumerator's bare number, here and in isInterstitialActive(), so
    // renumbering ADIntlPositionType needs the same change on the Java side.
    if (!contact()->jniCommonVoidCallI("showInterstitial", className, static_cast<unsigned>(request.position)))
        AndroidIntermediary::callCallbackFunc(request.onFail, true);
}

bool PlatformHelper::isInterstitialActive(ADIntlPositionType position)
{
    return contact()->jniCommonBoolCallI("isInterstitialActive", className, static_cast<unsigned>(position));
}

void PlatformHelper::purchase(const std::string& shopName, const std::string& productId, const std::string& price,
                              bool recover, Function<void()> onSuccess)
{
    // A second finger was on another button before the panel came. The store would answer only one of the two.
    if (m_patienceWithStore)
        return;
    // Paying again would wipe out the record of the first payment.
    IAPRecorder* journal = IAPRecorder::getInstance();
    if (journal->isOwed(productId))
        return journal->checkUnsettledIAP(productId);
    // The store's reports name no product: the next one, however late, is about the product before.
    if (journal->isAwaitingStore())
        return apologiseForPurchase();

    // The result of stopWaitingForStore() is ignored on purpose: a success that comes after the
    // minute has run out finds no panel, but the player has paid and must still get the product.
    const auto succeed = [this, productId, onSuccess = std::move(onSuccess)] {
        stopWaitingForStore();
        BwEventMgr::getInstance()->event("iap", productId);
        onSuccess();
    };
    // Serves both the store's refusal and the time limit. Whichever comes first takes the panel
    // down and apologises; after a timeout at 60 seconds, a refusal at 70 finds the wait over and
    // shows no second apology.
    const Function<void()> fail = [this] {
        if (stopWaitingForStore())
            apologiseForPurchase();
    };
    const Function<void()> stopWaiting = {this, &PlatformHelper::stopWaitingForStore};
    AndroidIntermediary::getInstance()->purchaseSettledCallback = stopWaiting;
    GlobalHelper::showLoadingAnimation();
    // Started before the request goes out, so that a failure reported during the call itself finds
    // the wait running, hides the panel and tells the player. While it runs, further purchases are
    // turned away at the top of this method.
    m_patienceWithStore = stage::scene()->run({wait(secondsForStore), call(fail)});
    purchase(
        IAPParmas({succeed, fail, stopWaiting}, shopName, productId, CurrencyConversion::revConvert(price), recover));
}

// The panel and its timer end together here, whoever reports first. Later callers get false and
// leave the loading animation alone, which by then may belong to something else.
bool PlatformHelper::stopWaitingForStore()
{
    if (!m_patienceWithStore)
        return false;
    m_patienceWithStore.stop();
    GlobalHelper::hideLoadingAnimation();
    return true;
}

void PlatformHelper::purchase(const IAPParmas& request)
{
    // Noted before the store is asked, because its reports carry no product name to note
    // afterwards. The checks for an owed product or an open request are in the other overload; a
    // caller coming straight here has to make them first.
    IAPRecorder::getInstance()->onIAPStart(request.getShopID());
    AndroidIntermediary& slots = *AndroidIntermediary::getInstance();
    slots.purchaseSuccessCallback = request.getSuccessCallback();
    slots.purchaseFailCallback = request.getFailCallback();

    // No report can follow a call that reached nobody, so the failure is raised at once; otherwise
    // the loading panel would stay up for the full minute.
    if (!contact()->jniCommonVoidCallStrStr("purchase", className, request.getShopID(), request.getDallor()))
        slots.onPurchaseFail();
}
