/*
 * Sets the diamonds aside first, then builds one of two layouts: a plain diamond board, or a
 * taller one with the raised gemstones. The button and the back key share one action, which closes
 * the board and lets the diamonds fly. As the receipt can open on any screen, it shows gemstone
 * pictures only where they are loaded.
 */
#include "Classes/Common/Store/PurchaseReceiptBoard.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Events.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Sprite.h"
#include <algorithm>

namespace {

constexpr int gemstonesInRow = 5;
constexpr float gemstoneSpacing = 185;

std::string pictureOf(int hole)
{
    // Read after the upgrade, so this is the picture of the gemstone as it is now.
    return GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()->getHoles()[hole].gemstone->getImageFileName();
}

} // namespace

void PurchaseReceiptBoard::show(const IAPGoods& goods, const std::map<int, int>& ranksByHole)
{
    // Stays empty when the purchase has no diamonds. Being weak, it also lets the button find out
    // that the action is gone.
    Weak<CollectDiamondAction> diamonds;
    if (goods.diamonds > 0) {
        auto* held = make<CollectDiamondAction>();
        held->hold(goods.diamonds);
        diamonds = held;
    }

    const std::string title = LanguageService::getText("购买成功");
    if (ranksByHole.empty()) {
        initWithTitle(title, false);
        createDiamondGroup(goods.diamonds, 60);
    } else {
        // The first gemstone's picture answers for all of them.
        const bool atHome = pictures::find(pictureOf(ranksByHole.begin()->first)); // elsewhere their sum has to do
        // Rounds up: 7 gemstones need (7 + 4) / 5 = 2 rows, which makes the board 600 + 2 * 185 =
        // 970 high.
        const int rows = atHome ? (int(ranksByHole.size()) + gemstonesInRow - 1) / gemstonesInRow : 0;
        initWithDefault(title, 600 + rows * gemstoneSpacing, false, 1050);
        if (atHome)
            addGemstones(ranksByHole, m_boardRect.maxY() - 70);
        add(make<GoodsNode>(goods, 900), {.at = {m_center.x, m_boardRect.minY() + 385}});
    }

    const auto take = [this, diamonds] {
        BackKeyHelper::getInstance()->pop(this);
        SwallowTouchLayer::showForDoubleTap();
        runLeave();
        // Null for a purchase of ranks alone, which then posts no diamond event.
        if (CollectDiamondAction* waiting = diamonds) {
            notices::post(GameEvent::PURCHASE_DIAMOND_COMPLETE);
            waiting->fly(VqGetDiamondMethod::Purchase);
        }
    };
    createDefaultButton(LanguageService::getText("收下"), take, 150 - m_boardRect.size.height / 2, 1);
    BackKeyHelper::getInstance()->push(this, take);
    runEnter();
}

void PurchaseReceiptBoard::addGemstones(const std::map<int, int>& ranksByHole, float top)
{
    int index = 0;
    for (const auto& [hole, ranks] : ranksByHole) {
        const int row = index / gemstonesInRow;
        // The last row may be shorter and is centred by its own count. Of 7 gemstones, the second
        // row holds min(7 - 5, 5) = 2, in columns -0.5 and 0.5, which is 92.5 to either side of
        // the centre.
        const int inThisRow = std::min(int(ranksByHole.size()) - row * gemstonesInRow, gemstonesInRow);
        // Advances the index, so the row has to be worked out before this.
        const float column = index++ % gemstonesInRow - (inThisRow - 1) / 2.f;
        const Vec2 point = {m_center.x + column * gemstoneSpacing, top - (row + 0.5f) * gemstoneSpacing};
        add(make<Sprite>(pictureOf(hole)), {.at = point});
        m_childCreator.createChildLabel('+' + std::to_string(ranks), 48, true, point + Vec2(50, -55));
    }
}
