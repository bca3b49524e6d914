#pragma once

// Whose bullet it is.
enum class BulletType { player = 0, enemy = 1 };
