#pragma once
#include "Classes/Base/Widget/QzCommonButton.h"

struct IAPGoods;
struct IAPProduct;

// The green button that buys a product for money. It shows the price as players of the current language know it.
class PriceButton : public QzCommonButton {
public:
    explicit PriceButton(const IAPProduct& product, float width = 500);
};

// Diamonds and gemstone ranks, one below the other and centred on the node: on offers and on the receipt.
class GoodsNode : public Node {
public:
    GoodsNode(const IAPGoods& goods, float maxWidth);
};

// A product's picture that floats before turning rays.
class ProductShowcase : public Node {
public:
    explicit ProductShowcase(const IAPProduct& product);
};
