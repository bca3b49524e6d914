#pragma once

// How the boards between rooms take the run's coins, with the room's counter following.
struct CoinPayment {
    static bool pay(int price); // false, and nothing is taken, when the mage has too few
    static void showCounter();  // a room hides it until coins matter; from then on it follows the purse
};
