/*
 * Reads one pattern of enemy bullets from its table row, turning milliseconds into seconds and
 * degrees between rays into radians. Each "#" group of the scatter column becomes one fan. The
 * bullet itself is kept only as an id and is looked up when asked for.
 */
#include "Classes/Game/Game/Common/EnemyBarrageConfig.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/QzStringUtil.h"
#include <numbers>

namespace {

// "count_degrees", perhaps with "_gapFrom_gapTo". Several bullets 0 degrees apart mean a full circle.
BarrageScatter readScatter(const TableRow& row, const std::string& group)
{
    const std::vector<int> numbers = QzStringUtil::cutStringToVectorInt(group, "_");
    if (numbers.size() < 2)
        row.expectCount("scatter_count", numbers.size(), 2);

    const int count = getVecValue(numbers, 0);
    const int degrees = getVecValue(numbers, 1);
    // "8_0" gives a step of 45 degrees, "5_15" one of 15, both stored in radians. Asking for two
    // bullets or more also keeps a count of 0 out of the division.
    const double step = count >= 2 && degrees == 0 ? 2 * std::numbers::pi / count : degrees * std::numbers::pi / 180;
    // A gap needs both its ends: "8_0_2_3" leaves out bullets 2 and 3. Otherwise the ends stay at
    // -1, which fits no bullet.
    if (numbers.size() >= 4)
        return {count, float(step), numbers[2], numbers[3]};
    return {count, float(step)};
}

} // namespace

EnemyBarrageConfig::EnemyBarrageConfig(const TableRow& row)
{
    barrageId = row.integer("barrage_id");
    bulletId = row.integer("bullet_id");

    const std::vector<int> type = row.integers("type", "_", 1);
    barrageType = BarrageType(type[0]);
    startDelay = float(getVecValue(type, 1)) / 1000;
    waveInterval = float(getVecValue(type, 2)) / 1000;
    // "2_500_300_6" is a turning barrage that waits 0.5 seconds and has 6 waves 0.3 seconds apart.
    // Without a fourth number there is one wave.
    waveCount = type.size() > 3 ? type[3] : 1;

    volleyCount = row.integers("con_count", "_", 1)[0];
    for (const std::string& group : row.texts("scatter_count", "#"))
        scatters.push_back(readScatter(row, group));

    const std::vector<int> rows = row.integers("row_count", "_", 1);
    rowCount = rows[0];
    rowSpacing = getVecValue(rows, 1);

    const std::vector<int> toward = row.integers("toward_type", "_", 1);
    towardType = BarrageToward(toward[0]);
    towardAngle = getVecValue(toward, 1);
    offsetRandom = row.integer("offset_random");
    offsetStable = row.integer("offset_stable");
}

const BulletConfig* EnemyBarrageConfig::getBulletConfig() const
{
    return ResConfigSer::getInstance()->getBulletConfig(bulletId);
}
