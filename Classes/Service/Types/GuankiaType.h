#pragma once

// What kind of room it is. The level table and saved runs store the numbers.
enum class GuankiaType : int {
    normal = 0,
    elite = 1,
    boss = 2,
    bar = 3,
    lobby = 4,
    finish = 5,
};
