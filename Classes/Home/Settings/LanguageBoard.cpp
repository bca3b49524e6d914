/*
 * Lists the languages as check boxes and carries out a choice. A tap passes the box's index to
 * changeLanguage, which sets and stores the language and opens ChangeLanguageLoading; that cover
 * then calls onLanguageChanged and goes to the home scene.
 */
#include "Classes/Home/Settings/LanguageBoard.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/QzCheckBoxGroup.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "engine/widget/ScrollView.h"

LanguageBoard::LanguageBoard()
{
    initWithDefault(LanguageService::getText("语言"), 1590, true, 1050);
    initLanguageItems();
}

void LanguageBoard::initLanguageItems()
{
    constexpr Size itemSize = {854, 142};
    constexpr float gap = 42;
    constexpr float margin = 50;
    // Ten languages need 10 * 184 - 42 + 100 = 1898: the last gap is dropped and a margin is added
    // at each end.
    const float height = LanguageInfoManager::getLanguageCount() * (itemSize.height + gap) - gap + 2 * margin;

    std::vector<QzScale9CheckBoxGroup::ItemInfo> items;
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
        // y grows upwards, so the items count down from the top. A language's index sets its
        // height while its order in the list sets the group's index, so the two must agree.
        const float top = height - margin - language.index * (itemSize.height + gap);
        items.push_back({
            .selectedImage = "ui_common_button_purple.png",
            .normalImage = "ui_common_button_flat.png",
            .position = {m_boardRect.size.width / 2, top - itemSize.height / 2},
            .text = language.name,
            .fontFile = language.type == LanguageType::korean ? "font_ko_title.ttf" : "font_cn_title.ttf",
        });
    }
    auto* group = QzScale9CheckBoxGroup::create(
        items, [](int index) { changeLanguage(index); }, itemSize);
    group->setSelected(LanguageInfoManager::getCurrentLanguageInfo().index, false);
    addScrollView(this, m_boardRect, height)->getContainer()->add(group, {.z = -1});
}

void LanguageBoard::changeLanguage(int index)
{
    const LanguageType type = LanguageInfoManager::getLanguageInfoWithIndex(index).type;
    // Must precede the cover, whose constructor shows the name of the current language.
    LanguageService::getInstance()->setCurrentLanguageType(type);
    LocalDataSer::getInstance()->setValue(LocalDataType::language, int(type));
    make<ChangeLanguageLoading>()->runEnter();
}

ChangeLanguageLoading::ChangeLanguageLoading()
{
    addBackgroundWithColor(screen::waitingColor);
    m_childCreator.createChildLabel(LanguageInfoManager::getCurrentLanguageInfo().name, 50, false, screen::center());
    // The delay lets the cover be drawn before the reloading starts, and onLanguageChanged runs
    // before the new scene asks for its texts.
    after(0.1f, "loadDelay...", [] {
        LanguageService::getInstance()->onLanguageChanged();
        AppRoot::getInstance()->gotoScene(SceneType::home);
    });
}
