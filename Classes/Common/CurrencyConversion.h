#pragma once
#include <string>

// Between a price in dollars, as the store knows it, and the price that players of the current language
// see. A text that "currency_config.xml" does not hold comes back as it is.
struct CurrencyConversion {
    static std::string convert(const std::string& dollars);
    static std::string revConvert(const std::string& shownPrice);
};
