/*
 * Runs checkTables() on the checkout named by the one optional argument, prints the faults and
 * then their count.
 */
#include "tools/check_tables/TableChecker.h"
#include <cstdio>
#include <filesystem>

int main(int argc, char** argv)
{
    if (argc > 2) {
        std::fputs("usage: check_tables [the checkout]\n", stderr);
        return 2;
    }
    const std::filesystem::path checkout = std::filesystem::absolute(argc > 1 ? argv[1] : ".");
    // The built tables, since the table of rooms is among them only.
    const std::vector<std::string> faults = checkTables(checkout / "build/assets/res", checkout / "build/assets");
    for (const std::string& fault : faults)
        std::puts(fault.c_str());
    std::printf("%zu faults in the tables\n", faults.size());
    // A caller can tell faults, 1, from too many arguments, 2.
    return faults.empty() ? 0 : 1;
}
