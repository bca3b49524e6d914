#pragma once
#include "Classes/Platform/ADTypes.h"
#include "engine/action/Action.h"
#include <string>

class IAPParmas;

// All that the game asks of the platform around it: advertisements, purchases, analytics, online values,
// links. Each call goes to the Java class of the same name and returns at once; results come later,
// inside a frame. Without a Java side every request fails and every question is answered with no.
class PlatformHelper : public Object {
public:
    static PlatformHelper* getInstance() { return service<PlatformHelper>(); }

    void requestPermission();
    void initOnLoadStart();
    void initOnLoadComplete();
    void onFirstPageEnter(); // purchases that were cut off are reported after this
    void quitGame();         // shows a tip; a second call soon after ends the program
    void vibrate();

    void comment(); // asks for a rating in the store
    void openURL(const std::string& address);
    bool isMoreGameButtonActive();
    void showMoreGamePage();

    void eventBw(const std::string& name);
    void eventVq(const std::string& name, const std::string& json);

    // What the publisher sets from afar. Texts from the Java side are GB2312, not UTF-8.
    std::string getOnlineValue(const std::string& key, const std::string& otherwise);
    int getOnlineIntValue(const std::string& key, int otherwise);
    std::string getChannelName();
    std::string getVqRWADID(); // the publisher's identifier of the rewarded-video unit

    void verifySensitiveWordsAsyn(const std::string& text, const Function<void(bool accepted)>& onAnswer);

    // Screens ask PlatformADController, which adds the rules and calls these.
    void showVideo(const RWADParams& request);
    bool isVideoActive();
    bool isLoadingAD();
    void showInterstitial(const IntlADParams& request);
    bool isInterstitialActive(ADIntlPositionType position);

    // Shows the loading panel until the store has answered, or for a minute; a later answer still counts. The price is
    // the text that the player saw. A product that was paid for and never given is given now, and not charged again.
    void purchase(const std::string& shopName, const std::string& productId, const std::string& price, bool recover,
                  Function<void()> onSuccess);
    void purchase(const IAPParmas& request);

    // No platform has a use for these.
    void askForComment() {}
    void event(const std::string& /*name*/) {}
    void openPrivacyPolicyURL() {}

private:
    bool stopWaitingForStore(); // answers whether the loading panel was still up for it

    RunningAction m_patienceWithStore; // lasts as long as the loading panel of a purchase
};
