#pragma once

// The languages of the game, by the numbers under which the device reports them and the choice is saved.
enum class LanguageType {
    english = 0,
    chinese = 1, // simplified: the language that the game is written in
    french = 2,
    italian = 3,
    spanish = 5,
    russian = 7,
    korean = 8,
    japanese = 9,
    portuguese = 11,
    turkish = 15,
    traditionalChinese = 19,
    vietnamese = 20,
};
