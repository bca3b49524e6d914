#pragma once
#include <string>

enum class GuankiaType;

// Chores that screens all over the game have in common.
struct GlobalHelper {
    // Both are counted, lock the back key too, and end with the scene at the latest.
    static void blockTouch();
    static void unblockTouch();
    static void showLoadingAnimation();
    static void hideLoadingAnimation();

    static void showBlackBackground();
    static std::string getGuankiaTypeName(GuankiaType type); // not translated yet; "" for lobby and finish

    // The ways to more diamonds: packs and the shop where the publisher has a store, else a rewarded video.
    static void showAddingDiamondViewOnNoEnough(bool secondPack);
    static void showAddingDiamondViewOnPlusButton();
    static void checkShowGiftPack();
    static void checkShowGiftPack_2();

    static std::string getUserIDCode();  // made once for each installation
    static std::string getHttpReqBase(); // of the game's own server, without a slash at the end
    static void uploadMaxScoreToServer();

    // Which store the game was installed from.
    static bool isOVMChannel();
    static bool isXiaomiChannel();
};
