#pragma once
#include <span>
#include <string>

// What is counted of a product. Diamonds count as the player sees them.
struct IAPGoods {
    int diamonds = 0;
    int gemstoneRanks = 0; // each raises a gemstone drawn by lot
};

// Something that is sold for money.
struct IAPProduct {
    const char* id;
    const char* name; // not translated yet
    const char* dollars;
    void (*grant)(const IAPProduct&); // stores the goods at once, and works on any screen
    IAPGoods goods = {};

    IAPGoods getGoodsNow() const;   // ranks that the magic array has no room for become diamonds
    std::string getPicture() const; // in the store's boards
};

// What the store sells, and the giving of it. A purchase that has just succeeded and one that is
// completed at a later start both end in dealWithIAPResult().
struct IAPResultFunctions {
    static std::span<const IAPProduct> getProducts();
    static const IAPProduct* findProduct(std::string_view productId); // null when there is none
    static void buy(const IAPProduct& product);                       // what a shop's button does

    static void dealWithIAPResult(const std::string& productId);
    static bool isADRemoved();
};
