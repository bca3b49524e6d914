/*
 * Shows curses as pictures and boards. A sprite finds its picture by the curse's id; a node adds
 * the holding and, if asked, a short touch that opens the detail board for it. The draw board
 * lists what newly drawn curses do. Configs are looked up while a view is built and are not kept.
 */
#include "Classes/Game/Game/NegativeArtifact/View/NegaArtiViews.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

const NegativeArtifactConfig* configOf(int id)
{
    return NegativeArtifactSystem::getInstance()->getNegativeArtifactConfig(id);
}

} // namespace

NegaArtiSprite::NegaArtiSprite(int curseId)
{
    // An unknown id leaves the sprite without a picture.
    if (const NegativeArtifactConfig* config = configOf(curseId))
        setPicture(config->getImageFileName());
}

NegaArtiNode::NegaArtiNode(const NegaArtiPlayerHolding& holding)
    : NegaArtiSprite(holding.negaArtiID), m_holding(holding)
{
}

void NegaArtiNode::addTouchToShowDetail()
{
    createTouchEvent({}, {}, false)->setOnShortTouchFunc([this] {
        AudioSer::getInstance()->playEffect(EffectType::confirm);
        make<NegaArtiDetailBoard>(m_holding)->runEnter();
    });
}

NegaArtiDetailBoard::NegaArtiDetailBoard(const NegaArtiPlayerHolding& holding)
{
    const NegativeArtifactConfig* config = configOf(holding.negaArtiID);
    // Runs even without a config, so an unknown curse still gives a board, with neither title nor
    // text.
    initWithTitle(config ? config->name : "", true);
    if (!config)
        return;
    add(NegaArtiSprite::create(holding.negaArtiID), {.at = m_center + Vec2(0, 120)});
    createContentText(QzStringUtil::removeBrackets(config->getDescription(holding.rank)), -180)->limitLineNumber(3);
}

NegaArtiDrawBoard::NegaArtiDrawBoard(const std::vector<int>& curseIds, Function<void()> onConfirm)
{
    initWithTitle("", false);
    std::string text;
    // Describes each curse at the rank held now, so the drawn ranks must be added before this
    // board is made; an id that is not held gets no line.
    for (const int id : curseIds)
        if (const NegaArtiPlayerHolding* held =
                NegativeArtifactSystem::getInstance()->getPlayerHoldingMgr()->getPlayerHolding(id))
            text += QzStringUtil::removeBrackets(configOf(id)->getDescription(held->rank)) + '\n';
    createContentText(text, 120);
    // Takes onConfirm by value, as the constructor's argument is gone when the button is pressed.
    const auto confirm = [this, onConfirm] {
        runLeave();
        onConfirm();
    };
    createDefaultButton(LanguageService::getText("确定"), confirm, -180, 0.9f);
}
