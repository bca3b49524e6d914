#pragma once

// A run pays its diamonds on the results page. Until then the amount is noted for its difficulty, so that a
// run which never gets there is paid at a later start. Challenges and test games leave the notes alone.
struct DiamondCompensation {
    static void recordUnrewardedDiamondForScore();     // what the run is worth now; after each save
    static void recordUnrewardedDiamond(int diamonds); // trifles are not noted
    static void removeRecord();                        // they are paid, or the player has given up

    // For what the results owe, from their making until it is collected. What gets no note is saved as the player's
    // at once; whoever releases it pays it in the same transaction.
    static void secure(int diamonds);
    static void release(int diamonds);

    // Pays for the runs that cannot be resumed, and answers whether that opened a board. Afterwards the
    // current difficulty is easy.
    static bool checkUnrewardedDiamond();
};
