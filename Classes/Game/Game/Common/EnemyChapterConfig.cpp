/*
 * Reads how an enemy behaves in one chapter. The loop columns share one small grammar, which
 * cutChapterLoops takes apart from the outside in: groups, then times, then alternatives, then
 * steps. The death trigger and the two rates have readers of their own. Malformed cells are
 * reported, and reading goes on with what could be understood.
 */
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

// "M_<enemy>_<count>" or "B_<barrage>".
void readDieTrigger(const TableRow& row, EnemyChapterConfig& config)
{
    const std::string_view text = row.text("trigger_on_die");
    if (text.empty() || text == "0")
        return;

    if (text[0] == 'M')
        config.dieTriggerType = DieTriggerType::enemies;
    else if (text[0] == 'B')
        config.dieTriggerType = DieTriggerType::barrage;
    else
        row.report("trigger_on_die", "must be 0 or begin with M or B");

    // Skips the letter and the "_" after it: "M_12_3" gives id 12 and count 3. The length check
    // keeps substr from throwing on a cell of a single letter.
    const std::vector<int> numbers = QzStringUtil::cutStringToVectorInt(text.size() > 2 ? text.substr(2) : "", "_");
    config.dieTriggerId = getVecValue(numbers, 0);
    config.dieTriggerCount = getVecValue(numbers, 1);
}

// Each point in the table is a fifth more or less: 0 gives 1, 5 gives 2, -2 gives 0.6.
float readRate(const TableRow& row, std::string_view column) { return 1 + 0.2f * float(row.integer(column)); }

} // namespace

std::vector<EnemyChapterLoop> cutChapterLoops(const TableRow& row, std::string_view column)
{
    std::vector<EnemyChapterLoop> loops;
    for (const std::string_view group : row.texts(column, "_")) {
        const std::size_t bracket = group.find('(');
        EnemyChapterLoop loop;
        if (bracket != group.npos) {
            const std::vector<int> times = QzStringUtil::cutStringToVectorInt(group.substr(bracket), "(~)");
            row.expectCount(column, times.size(), 2);
            // A single number, as in "(2)", is reported but then serves as both minimum and
            // maximum.
            if (!times.empty()) {
                loop.minTimes = times.front();
                loop.maxTimes = times.back();
            }
        }
        // Without a bracket the position is npos and substr takes the whole group. "1#2|3(2~3)"
        // leaves "1#2|3", hence the alternatives {1, 2} and {3}.
        for (const std::string& alternative : QzStringUtil::splitString(group.substr(0, bracket), "|"))
            loop.alternatives.push_back(QzStringUtil::cutStringToVectorInt(alternative, "#"));

        if (loop.alternatives.empty())
            row.report(column, "a group has no steps");
        else
            loops.push_back(std::move(loop));
    }
    return loops;
}

EnemyChapterConfig::EnemyChapterConfig(const TableRow& row)
{
    chapterId = row.integer("chapter_id");
    onceLoopIds = row.integers("once_loop", "#");
    manualLoops = cutChapterLoops(row, "manual_loop");
    deadLoops = cutChapterLoops(row, "dead_loop");
    // Empty columns leave no gap: if normal_loop02 is empty, the list of normal_loop03 moves up to
    // second place, and the transition must count it as 2.
    for (const char* column : s_normalLoopColumns)
        if (std::vector<EnemyChapterLoop> loops = cutChapterLoops(row, column); !loops.empty())
            normalLoops.push_back(std::move(loops));
    hasNormalLoops = !normalLoops.empty();
    normalLoopTransition = row.text("normal_loop_transition");
    readDieTrigger(row, *this);
    hpRate = readRate(row, "hp_rate");
    speedRate = readRate(row, "speed_rate");
}
