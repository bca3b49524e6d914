/*
 * Answers the fixed traits of a room kind by using its enum number as an index into a constant
 * table.
 */
#include "Classes/Service/Tables/GuankiaTypeInfoSer.h"
#include "Classes/Util/Assertion.h"

namespace {

// In the order of GuankiaType.
constexpr GuankiaTypeInfo infos[] = {
    {.displayName = "普通", .cellSizeExtra = 0, .hasPassDoors = true},
    {.displayName = "精英", .cellSizeExtra = 0, .hasPassDoors = true},
    {.displayName = "BOSS", .cellSizeExtra = 0, .hasPassDoors = true},
    {.displayName = "酒吧", .cellSizeExtra = 8, .hasPassDoors = true},
    {.displayName = "大厅", .cellSizeExtra = 8, .hasPassDoors = false},
    {.displayName = "结束", .cellSizeExtra = 8, .hasPassDoors = false},
};

} // namespace

const GuankiaTypeInfo* GuankiaTypeInfoSer::getGuankiaTypeInfo(GuankiaType type)
{
    const auto index = static_cast<std::size_t>(type);
    // The unsigned cast turns a negative number into a huge index, so one comparison covers both
    // ends: 6 and -1 both give null.
    return expect(index < std::size(infos)) ? &infos[index] : nullptr;
}
