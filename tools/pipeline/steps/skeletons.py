"""assets/skeletons/FAMILY/rig.yaml with its drawings: NAME.json, NAME.atlas and NAME.png for each rig in it."""
import re

from .. import AssetError, svg
from ..job import Job
from ..project import Wanted
from ..skeleton import export, motion, parts, rigs

KINDS = ("skeleton",)


def offers(project):
    return {(row.home, row.name): path for row, path, _ in _rigs(project)}


def jobs(project):
    for row, _, rig in _rigs(project):
        drawings = (*rig.get("drawings", []), *rig.get("borrow", []))
        yield Job(f"skeleton {row.name}", make, (f"{row.home}/{row.name}", rig, row.pixels), drawings)


def faults(project):
    """The list says in words what code needs: "animations stay run; bone center; slot shadow; skins fire ice"."""
    for path in project.files("skeletons", "*.svg"):
        if features := svg.forbidden_features(svg.parse(path)):
            yield f"{path.relative_to(project.sources)} uses {', '.join(features)}"
    for row, _, rig in _rigs(project):
        try:
            figure = parts.Figure(rig.get("drawings", []), [])
            moves = motion.Motion(rig, figure.parts)
            slots = [part.name for part in figure.parts if part.markup]
            has = {"animation": moves.animations(), "bone": moves.setup, "slot": slots, "skin": rig.get("skins", {})}
        except AssetError as error:
            yield f"skeleton {row.name}: {error}"
            continue
        for kind, names in re.findall(r"; (animation|bone|slot|skin)s? ([\w -]+)", row.shows):
            if lacking := [name for name in names.split() if name not in has[kind]]:
                yield f"skeleton {row.name} lacks the {kind} {', '.join(lacking)}"


def make(name, rig, size):
    return export.files_of(name, rig, size)


def _rigs(project):
    wanted = {row.name: row for row in project.wanted_of(*KINDS)}
    for name, (path, rig) in rigs.read_all(project).items():
        yield wanted.get(name, Wanted("skeleton", name, "res/skeleton/other", "0x0", "")), path, rig
