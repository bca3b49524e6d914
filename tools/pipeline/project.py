"""Where sources and results lie, and what the list of assets asks for."""
import csv
from dataclasses import dataclass
from functools import cached_property
from pathlib import Path

CHECKOUT = Path(__file__).resolve().parents[2]


@dataclass(frozen=True)
class Wanted:
    """One file or frame that the game asks for."""

    kind: str
    name: str
    home: str  # an atlas, or a folder of the output
    size: str
    shows: str

    @property
    def pixels(self):
        width, height = self.size.split("x")
        return int(width), int(height)


@dataclass(frozen=True)
class Project:
    sources: Path = CHECKOUT / "assets"
    output: Path = CHECKOUT / "build" / "assets"
    atlas_key: tuple = ()  # four 32-bit words; none: atlases stay plain

    @cached_property
    def wanted(self):
        """The rows of list.tsv; a row with several homes appears once for each."""
        with open(self.sources / "list.tsv", encoding="utf-8") as file:
            rows = csv.DictReader(file, delimiter="\t", quoting=csv.QUOTE_NONE)
            return [Wanted(**{**row, "home": home}) for row in rows for home in row["home"].split("|")]

    def wanted_of(self, *kinds):
        return [row for row in self.wanted if row.kind in kinds]

    def files(self, folder, pattern="*"):
        """The source files below a folder, in a steady order."""
        found = (self.sources / folder).rglob(pattern)
        return sorted(path for path in found if path.is_file() and not path.name.startswith("."))
