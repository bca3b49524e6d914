#pragma once
#include "engine/core/Object.h"
#include <map>
#include <optional>

// What redeem codes pay, from "rcode_config.xml". The server answers a good code with the id of a row, and the board
// that took the code asks here.
class RCodeConfig : public Object {
public:
    static RCodeConfig* getInstance() { return service<RCodeConfig>(); }
    RCodeConfig();

    std::optional<int> getDiamond(int id) const; // as the player counts them; nothing: the code is refused

private:
    std::map<int, int> m_diamondsById;
};
