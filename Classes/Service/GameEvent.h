#pragma once

// The names under which parts of the game tell each other what happened. They are notices
// (notices::post, notices::observe) unless marked as events, which EventHelper carries.
struct GameEvent {
    static constexpr const char* ENTER_BACKGROUND = "ENTER_BACKGROUND";             // a notice, then an event
    static constexpr const char* ENTER_FORGROUND = "ENTER_FORGROUND";               // a notice, then an event
    static constexpr const char* IAP_SHOP_ITEM_PURCHASE = "IAP_SHOP_ITEM_PURCHASE"; // an event, with the shop item
    static constexpr const char* USER_NAME_CHANGED = "USER_NAME_CHANGED";
    static constexpr const char* GAME_INTERRUPTED = "GAME_INTERRUPTED"; // an event; something will cover the screen
    static constexpr const char* PURCHASE_GEMSTONE_COMPLETE = "PURCHASE_GEMSTONE_COMPLETE";
    static constexpr const char* SAVE_GAME_PROGRESS = "SAVE_GAME_PROGRESS";
    static constexpr const char* IAP_BUTTON_CHANGED = "IAP_BUTTON_CHANGED";
    static constexpr const char* PURCHASE_REMOVEAD_COMPLETE = "PURCHASE_REMOVEAD_COMPLETE";
    static constexpr const char* PURCHASE_DIAMOND_COMPLETE = "PURCHASE_DIAMOND_COMPLETE";
    static constexpr const char* DYNAMIC_ADD_DIAMOND = "DYNAMIC_ADD_DIAMOND"; // flying diamonds have arrived
    static constexpr const char* ENEMY_WILL_DEAD = "ENEMY_WILL_DEAD";         // sent by the enemy
};
