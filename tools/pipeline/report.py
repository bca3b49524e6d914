"""Compares the sources with the list of assets."""
from collections import defaultdict
from dataclasses import dataclass

from .steps import STEPS


@dataclass
class Report:
    missing: dict  # {home: [names]}
    unasked: list  # source files
    faults: list


def make(project):
    offered = {place: path for step in STEPS for place, path in step.offers(project).items()}
    wanted = [(row.home, row.name) for row in project.wanted]
    missing = defaultdict(list)
    for home, name in wanted:
        if (home, name) not in offered:
            missing[home].append(name)
    unasked = [
        f"{offered[home, name].relative_to(project.sources)} ({name})"
        for home, name in sorted(offered.keys() - set(wanted))
    ]
    return Report(dict(missing), unasked, [fault for step in STEPS for fault in step.faults(project)])


def lines(report, homes=()):
    """Names the missing files of the given homes only, or of all when none is given."""
    yield f"Missing: {sum(map(len, report.missing.values()))}"
    for home, names in sorted(report.missing.items()):
        if not homes or home in homes:
            yield f"  {home} ({len(names)}): {' '.join(names)}"
    for title, entries in [("Nobody asks for", report.unasked), ("Against the rules", report.faults)]:
        yield f"{title}: {len(entries)}"
        yield from (f"  {entry}" for entry in entries)
