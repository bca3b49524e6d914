/*
 * Gathers helpers that hold no state of their own and pass the work on to layers, boards and
 * services. When diamonds run short, a gift pack is tried first, and the general way to more
 * diamonds opens if none is due. User code and best scores come from saved data, the store's name
 * from the platform.
 */
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Common/Store/DiamondShopBoard.h"
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Common/Store/WatchADToGetDiamondBoard.h"
#include "Classes/Home/Shared/DayChallengeSer.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/PathDefine.h"
#include "Classes/Service/Types/GuankiaType.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/QzTimeUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Window.h"
#include "engine/node/Stage.h"

namespace {

// Answers whether the pack was due.
bool offerGiftPack(GiftPackType pack)
{
    // The edition is asked first, so in the others no pack is offered whatever the flags say.
    if (!GameDefineData::isBrastow() || !GiftPackManager::getInstance()->canShowGiftPackView(pack))
        return false;
    GiftPackBoard::create(pack)->runEnter();
    return true;
}

} // namespace

void GlobalHelper::blockTouch() { SwallowTouchLayer::show(); }
void GlobalHelper::unblockTouch() { SwallowTouchLayer::hide(); }
void GlobalHelper::showLoadingAnimation() { LoadingAnimation::show(); }
void GlobalHelper::hideLoadingAnimation() { LoadingAnimation::hide(); }

void GlobalHelper::showBlackBackground()
{
    stage::scene()->add(make<ColorLayer>(Color4B{0, 0, 0, 255}), {.z = BaseLayer::enteredZ});
}

std::string GlobalHelper::getGuankiaTypeName(GuankiaType type)
{
    static constexpr const char* names[] = {"普通", "精英", "BOSS", "酒吧"};
    // The number indexes the table directly, so normal to bar have to be 0 to 3 in just this
    // order; the range check keeps other types from reading beyond it.
    return type >= GuankiaType::normal && type <= GuankiaType::bar ? names[int(type)] : "";
}

void GlobalHelper::showAddingDiamondViewOnNoEnough(bool secondPack)
{
    SwallowTouchLayer::showForDoubleTap();
    // offerGiftPack opens the board itself and says whether it did, so the player gets either the
    // pack or the fallback, not both at once.
    if (!offerGiftPack(secondPack ? GiftPackType::endlessPage : GiftPackType::battlePage))
        showAddingDiamondViewOnPlusButton();
}

void GlobalHelper::showAddingDiamondViewOnPlusButton()
{
    if (GameDefineData::isBrastow())
        make<DiamondShopBoard>()->runEnter();
    else
        make<WatchADToGetDiamondBoard>()->show();
}

// The answer is dropped on purpose of the call: if the pack is not due, nothing opens in its
// place.
void GlobalHelper::checkShowGiftPack() { offerGiftPack(GiftPackType::battlePage); }
void GlobalHelper::checkShowGiftPack_2() { offerGiftPack(GiftPackType::endlessPage); }

std::string GlobalHelper::getUserIDCode()
{
    constexpr std::string_view key = "dLDKeyUserIDCode";
    std::string code = LocalDataSer::getInstance()->getStringValue(key);
    // An empty text means that no code has been saved yet. Time and a random number form one, such
    // as "1700000000000__42", and saving it makes later calls return the same code. The number is
    // not padded, so the length varies.
    if (code.empty()) {
        code = QzStringUtil::format("%lld__%d", static_cast<long long>(QzTimeUtil::getCurrentMilliSecond()),
                                    RandUtil::randInt(0, 999999));
        LocalDataSer::getInstance()->setStringValue(key, code);
    }
    return code;
}

std::string GlobalHelper::getHttpReqBase() { return PathDefine::getHttpReqBase(); }

void GlobalHelper::uploadMaxScoreToServer()
{
    // The two scores are independent: each is uploaded if it is above 0, so a player without a
    // result in one mode sends no zero for it.
    if (const int floor = LocalDataSer::getInstance()->getValue(LocalDataType::bestEndlessRoom); floor > 0)
        DayChallengeSer::getInstance()->uploadScore(floor, DCLBType::endless);
    if (const int score = DailyDataManager::getInstance()->getCurrentDayBestScore(); score > 0)
        DayChallengeSer::getInstance()->uploadScore(score, DCLBType::dayChallenge);
}

bool GlobalHelper::isOVMChannel()
{
    // The comparison is exact and in lower case. For "xiaomi" both this and isXiaomiChannel say
    // yes, so a caller that treats them differently has to ask the narrower one first.
    const std::string channel = PlatformHelper::getInstance()->getChannelName();
    return channel == "xiaomi" || channel == "oppo" || channel == "vivo";
}

bool GlobalHelper::isXiaomiChannel() { return PlatformHelper::getInstance()->getChannelName() == "xiaomi"; }
