/*
 * Shows the current mission offer as a column of cards, with a refresh and a close button below.
 * MissionSystem owns the offer, while the board remembers which slots were bought since it opened.
 * A purchase goes from the card's callback to the missions of the run; a refresh draws a new offer
 * and swaps the cards of the other slots. The cards must be laid out before the menu, which is
 * placed below the last of them.
 */
#include "Classes/Game/Main/MissionSystem/MissionSelectorBoard.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/MissionSystem/MissionItemNode.h"
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/node/Stage.h"

namespace {

constexpr float slideSeconds = 0.5f;
constexpr Size buttonSize = {430, 170};

} // namespace

bool MissionSelectorBoard::init()
{
    addGrayLayer();
    createTitle(LanguageService::getText("点心师的任务"), {screen::center().x, screen::designTop() - 296});
    addDiamondUI(false);
    initMissionItems(false);
    initMenu();
    PlatformHelper::getInstance()->event("任务_打开任务面板");
    PlatformADController::getInstance()->showVideoButton(ADPositionType::RefreshMission);
    return true;
}

void MissionSelectorBoard::initMissionItems(bool animated)
{
    const std::vector<int>& offer = MissionSystem::getInstance()->getCurrentMissionSelectorIndex();
    // The first frame stands for every rarity here, so the spacing fits as long as the frames
    // share one size.
    const Size card = BaseSprite::create("artifact_frame_1.png")->getSize();
    const Vec2 middle(screen::center().x, screen::designTop() - 1049.9f);
    const std::vector<Vec2> cells = CommonHelper::getGridPoints(middle, int(offer.size()), 1, card, 0, 20);
    m_itemsBottom = (cells.empty() ? middle : cells.back()).y - card.height / 2;

    // When the length is unchanged, the old pointers survive the resize and the exchange below
    // finds the card to slide out. On the first build it finds null.
    m_items.resize(offer.size());
    for (int slot = 0; slot < int(offer.size()); ++slot) {
        // A bought card stays as it is, though after a refresh the offer names another mission for
        // its slot.
        if (m_boughtSlots.contains(slot))
            continue;
        // Copied into the callback, because a refresh replaces the contents behind offer.
        const int index = offer[slot];
        MissionItemNode* item = add(make<MissionItemNode>(*ResConfigSer::getInstance()->getMissionConfig(index),
                                                          [this, slot, index] { selectMissionIndex(slot, index); }),
                                    {.at = cells[slot]});
        if (MissionItemNode* old = std::exchange(m_items[slot], item))
            changeMissionItemNode(old, item, slideSeconds, slot);
    }
    if (animated)
        disableAnyTouch(slideSeconds);
}

void MissionSelectorBoard::initMenu()
{
    Menu* menu = add(make<Menu>(), {.z = 10});
    const Vec2 middle(screen::center().x, m_itemsBottom - 250);
    const auto askForVideo = [this] {
        PlatformADController::getInstance()->showVideo({this, &MissionSelectorBoard::refresh},
                                                       ADPositionType::RefreshMission);
    };
    m_refreshButton =
        menu->add(QzVideoButton::create(LanguageService::getText("刷新未选任务"), askForVideo, buttonSize),
                  {.at = middle - Vec2(277, 0)});
    menu->add(QzCommonButton::create(LanguageService::getText("关闭"), {this, &MissionSelectorBoard::close}, 55,
                                     buttonSize, QzCommonButton::PURPLE),
              {.at = middle + Vec2(277, 0)});
}

void MissionSelectorBoard::selectMissionIndex(int slot, int missionIndex)
{
    m_boughtSlots.insert(slot);
    MissionSystem::getInstance()->getPlayerMission()->pushMission(missionIndex);
    PlatformHelper::getInstance()->event("任务_" + ResConfigSer::getInstance()->getMissionConfig(missionIndex)->name);
    // With all slots bought, a refresh would have no card to replace.
    if (m_boughtSlots.size() == m_items.size())
        m_refreshButton->setEnabled(false);
}

// The old card leaves to one side, and the new one comes in from there.
void MissionSelectorBoard::changeMissionItemNode(MissionItemNode* old, MissionItemNode* next, float seconds, int slot)
{
    // Even slots move to the left and odd ones to the right. Of 0.5 seconds the old card takes the
    // first 0.25; the new one stays hidden until then and takes the rest.
    const Vec2 aside(slot % 2 ? stage::size().width : -stage::size().width, 0);
    old->run({moveBy(seconds / 2, aside), leave()});
    next->setVisible(false);
    next->setPosition(next->getPosition() + aside);
    next->run({wait(seconds / 2), appear(), moveBy(seconds / 2, -aside)});
}

void MissionSelectorBoard::refresh()
{
    // The draw comes first, since initMissionItems reads the offer anew.
    MissionSystem::getInstance()->refreshMissionSelector();
    initMissionItems(true);
    m_refreshButton->setEnabled(false);
}

void MissionSelectorBoard::close()
{
    // After a purchase the offer is redrawn for the next opening; otherwise the same missions are
    // shown again.
    if (!m_boughtSlots.empty())
        MissionSystem::getInstance()->refreshMissionSelector();
    runLeave(LEAVE_NONE);
}
