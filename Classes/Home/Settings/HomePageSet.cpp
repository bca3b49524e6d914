/*
 * Lays out the settings dialog on a grid that getButtonPoint counts from the title. The switches
 * take places 0 to 4, one optional button takes 5, and the rows below hold the language or comment
 * button, the close button and the community links. Which of these appear depends on the edition,
 * the channel, the language setting and the test data. Links read their addresses from the window
 * settings, and disableWithout switches off those for which none is found.
 */
#include "Classes/Home/Settings/HomePageSet.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/Store/RCodeInputBoard.h"
#include "Classes/Home/Settings/LanguageBoard.h"
#include "Classes/Home/Settings/SettingSwitch.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/EnterBGFuncMgr.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/app/Window.h"
#include <algorithm>

namespace {

// The contact lines stand at y 80 and 180; where they are shown, the community buttons go no lower
// than this.
constexpr float lowestAboveContactInfo = 280;

void onMusicStateChanged(bool on)
{
    if (on)
        BGMController::getInstance()->manualOpenBGM();
    else
        BGMController::getInstance()->manualStopBGM();
}

// onStored is for a setting that needs an action beyond being stored; null means that storing is
// enough.
struct Switch {
    const char* caption;
    LocalDataType value;
    void (*onStored)(bool on) = nullptr;
};

// By place.
constexpr Switch switches[] = {
    {"震动", LocalDataType::shakeOn},           {"伤害数字", LocalDataType::damageNumbersOn},
    {"音效", LocalDataType::soundOn},           {"音乐", LocalDataType::musicOn, onMusicStateChanged},
    {"固定摇杆", LocalDataType::fixedJoystick},
};

struct Community {
    const char* picture;
    const char* setting;
    const char* event;
};

constexpr Community communities[] = {
    {"btn_community_1.png", "community.1", "act_fb_setup"},
    {"btn_community_2.png", "community.2", "act_tw_setup"},
    {"btn_community_3.png", "community.3", "act_dc_setup"},
};

// Empty unless the setting names a web page.
std::string getAddress(const std::string& setting)
{
    // The comparison is exact, so a scheme in upper case counts as no address too.
    const std::string_view address = window::setting(setting);
    return address.starts_with("http://") || address.starts_with("https://") ? std::string(address) : "";
}

std::string getAddress(const Community& community)
{
    const std::string setting = community.setting;
    // In Korean "community.1.ko" is tried first, and "community.1" serves if that holds no web
    // address.
    const std::string korean = LanguageService::getInstance()->isKorean() ? getAddress(setting + ".ko") : "";
    return korean.empty() ? getAddress(setting) : korean;
}

// Each key's value is the setting "terms.KEY".
std::string getTermsAddress(const char* path, std::initializer_list<std::string> keys)
{
    std::string address = getAddress("terms.host");
    if (address.empty())
        return {};
    address += path;
    // The first pass takes '?' and leaves '&' for the others: the keys game and company give
    // ?game=...&company=... after the path. The values are encoded, so an '&' or a space in one of
    // them does not break the query.
    for (char separator = '?'; const std::string& key : keys)
        address += std::exchange(separator, '&') + key + '=' + QzStringUtil::UrlEncode(window::setting("terms." + key));
    return address;
}

// A button that has nowhere to lead is pale and takes no press.
void disableWithout(const std::string& address, Button* button)
{
    if (!address.empty())
        return;
    // The click handlers do not look at the address, so it is the button that must refuse the
    // press.
    button->setEnabled(false);
    button->setOpacity(90);
}

void onTestIntlADCallback()
{
    // Makes one callback for each outcome; [=] copies the two pointers to literals, so a callback
    // may run long after this function has returned.
    const auto tell = [](const char* logged, const char* shown) {
        return [=] {
            LogUtil::log("showInterstitial %s", logged);
            ToastUtil::showToastCenter(shown);
        };
    };
    PlatformADController::getInstance()->showInterstitial(tell("finish", "展示成功"), tell("fail", "展示失败"),
                                                          ADIntlPositionType::EndlessBoss);
}

} // namespace

HomePageSet::HomePageSet()
{
    BackKeyHelper::getInstance()->push(this, [this] { runLeave(); });
    addHatBackground();
    // getButtonPoint counts from m_titlePosition, so the title comes before everything that is
    // placed on the grid.
    createTitle(LanguageService::getText("设置"), {screen::center().x, screen::designTop() - 165});
    initStatusMenu();
    initLanBtn();
    if (GameDefineData::isBrastow())
        initCindralProxyBtn();
    initOtherButton();
    if (GlobalHelper::isOVMChannel())
        initContactInfo();
}

Vec2 HomePageSet::getButtonPoint(int place) const
{
    // Place 5 is the right one in the third row: 300 to the right of the title's point and 380 + 2
    // * 320 = 1020 below it.
    return m_titlePosition + Vec2(-300 + 600 * (place % 2), -380 - 320 * (place / 2));
}

void HomePageSet::initStatusMenu()
{
    for (int place = 0; const Switch& row : switches) {
        // Stores first, so that onStored runs with the new value already in place.
        const auto store = [row](bool on) {
            LocalDataSer::getInstance()->setValue(row.value, on);
            if (row.onStored)
                row.onStored(on);
        };
        const bool on = LocalDataSer::getInstance()->getValue(row.value) != 0;
        // A sixth switch would land on place 5, which initOtherButton uses.
        add(make<SettingSwitch>(LanguageService::getText(row.caption), on, store), {.at = getButtonPoint(place++)});
    }
}

void HomePageSet::initLanBtn()
{
    const auto addWideButton = [this](const std::string& text, float y, Function<void(Object*)> onClick) {
        m_childCreator.createTextButton(text, std::move(onClick), {screen::center().x, y}, QzCommonButton::PURPLE,
                                        QzCommonButton::standardFontSize, {980, 170});
    };
    // Places 6 and 8 lend only their heights; the wide buttons stand in the middle.
    const float y = getButtonPoint(6).y;
    if (ProxyDataMgr::getInstance()->isMultLanguageEnable())
        addWideButton(LanguageInfoManager::getCurrentLanguageInfo().name, y, [] { make<LanguageBoard>()->runEnter(); });
    else
        addWideButton(LanguageService::getText("去评论"), y, [] { PlatformHelper::getInstance()->comment(); });
    addWideButton(LanguageService::getText("关闭"), getButtonPoint(8).y + 55, [this] {
        SwallowTouchLayer::showForDoubleTap(); // the button that starts a run lies below
        runLeave();
    });
}

void HomePageSet::initCindralProxyBtn()
{
    // Starts in the left column and moves on by 300, so the three buttons stand 300 left of the
    // middle, on it and 300 right of it.
    Vec2 point = getButtonPoint(10) + Vec2(0, 80);
    if (GlobalHelper::isOVMChannel())
        point.y = std::max(point.y, lowestAboveContactInfo);
    for (const Community& community : communities) {
        const std::string address = getAddress(community);
        // Address and event are copied, as the loop's variables are gone by the time of a tap. The
        // event is handed to EnterBGFuncMgr rather than sent here.
        const auto visit = [address, event = community.event] {
            PlatformHelper::getInstance()->openURL(address);
            EnterBGFuncMgr::getInstance()->pushEnterBGFunc([event] { BwEventMgr::getInstance()->event(event); });
        };
        disableWithout(address, m_childCreator.createImageButton(community.picture, visit, point));
        point.x += 300;
    }
}

void HomePageSet::initOtherButton()
{
    const Vec2 point = getButtonPoint(5);
    // One place, at most one button: the test of the interstitial goes before the redeem code,
    // which needs its edition and a firstRun value of 0.
    if (TestData::s_testInteAD)
        m_childCreator.createTextButton(
            "测试插屏", [] { onTestIntlADCallback(); }, point);
    else if (GameDefineData::isBrastow() && !LocalDataSer::getInstance()->getValue(LocalDataType::firstRun))
        m_childCreator.createTextButton(LanguageService::getText("兑换码"), [] { make<RCodeInputBoard>()->runEnter(); },
                                        point, QzCommonButton::GREEN, QzCommonButton::standardFontSize, {363, 152});
}

// Only stores in China ask for these, so they are not translated.
void HomePageSet::initContactInfo()
{
    if (!GlobalHelper::isXiaomiChannel())
        m_childCreator.createChildLabel("客服邮箱 " + std::string(window::setting("service_mail")), 40, false,
                                        {screen::center().x, 180});
    addLink("用户协议", -250, getTermsAddress("/game_sdk/fe/dealNew", {"game", "company"}));
    addLink("隐私政策", 250,
            getTermsAddress("/game_sdk/fe/clauseNew",
                            {"game", "company", "register_address", "update_date", "valid_date"}));
}

void HomePageSet::addLink(const std::string& text, float fromMiddle, const std::string& address)
{
    BaseLabel* label = BaseLabel::create(text, 55);
    Node* underline = label->add(make<Sprite>("ui_line.png"), {.at = {label->getWidth() / 2, -5}});
    underline->setScale(scaleForWidth(underline, label->getWidth()), scaleForHeight(underline, 5));

    auto* link =
        m_childCreator.checkCreateMenu()->add(make<Button>(label), {.at = {screen::center().x + fromMiddle, 80}});
    link->setOnClick([address] { PlatformHelper::getInstance()->openURL(address); });
    disableWithout(address, link);
}
