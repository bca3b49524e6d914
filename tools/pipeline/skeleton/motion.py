"""A rig's bones and animations in the engine's terms. Rigs count as drawings do: y down, turns clockwise."""
import math

from .. import AssetError
from . import curves, rigs

ROOT = "root"
NEUTRAL = {"x": 0, "y": 0, "rotation": 0, "scaleX": 1, "scaleY": 1, "lean": 0, "alpha": 1}
TOLERANCES = {"x": 0.25, "y": 0.25, "rotation": 0.15, "scaleX": 0.002, "scaleY": 0.002, "lean": 0.002, "alpha": 0.01}
ADDED = ("x", "y", "rotation", "lean")  # to the setup pose; scales multiply it, and alpha replaces it

# What a rig may animate: its value at rest, and the engine's channels that it moves.
PROPERTIES = {
    "x": (0, lambda v, reach: {"x": v * reach}),
    "y": (0, lambda v, reach: {"y": -v * reach}),
    "turn": (0, lambda v, _: {"rotation": -v}),
    "lean": (0, lambda v, _: {"lean": math.tan(math.radians(v))}),
    "scale": (1, lambda v, _: {"scaleX": v, "scaleY": v}),
    "width": (1, lambda v, _: {"scaleX": v}),
    "height": (1, lambda v, _: {"scaleY": v}),
    "squash": (1, lambda v, _: {"scaleX": max(v, 0.05) ** -0.7, "scaleY": v}),
    "alpha": (1, lambda v, _: {"alpha": v}),
}


class Motion:
    def __init__(self, rig, parts):
        self.reach = float(rig.get("reach", 1))
        self.written = rig.get("animations", {})
        parts = {part.name: part for part in parts}
        self.parents = {name: ROOT for name in parts}
        for parent, children in rig.get("bones", {}).items():
            if unknown := {parent, *children} - parts.keys() - {ROOT}:
                raise AssetError(f"the drawings have no part {', '.join(sorted(unknown))}")
            self.parents.update(dict.fromkeys(children, parent))

        self.setup = {ROOT: dict(NEUTRAL)}  # parents first
        self._add_children(ROOT, (0, 0), parts)
        if stranded := parts.keys() - self.setup.keys():
            raise AssetError(f"{', '.join(sorted(stranded))} hang on each other")
        for (bone, channel), points in self._tracks(rig.get("setup", {}), 0, 1).items():
            self.setup[bone][channel] = points[0][1]

    def bones(self):
        return [
            {"name": name}
            | ({"parent": self.parents[name]} if name != ROOT else {})
            | {channel: round(value, 3) for channel, value in channels.items() if value != NEUTRAL[channel]}
            for name, channels in self.setup.items()
        ]

    def animations(self):
        result = {}
        for name in self.written:
            if not name.startswith("."):
                try:
                    result[name] = self._animation(rigs.resolved(name, self.written))
                except AssetError as error:
                    raise AssetError(f"{name}: {error}") from error
        return result

    def _add_children(self, parent, origin, parts):
        for name in self._children(parent):
            x, y = parts[name].pivot
            self.setup[name] = NEUTRAL | {"x": x - origin[0], "y": origin[1] - y, "alpha": int(not parts[name].hidden)}
            self._add_children(name, (x, y), parts)

    def _children(self, bone):
        return [name for name, parent in self.parents.items() if parent == bone]

    def _animation(self, lines):
        try:
            length, slower = float(lines.pop("length")), float(lines.pop("slower", 1))
        except (KeyError, ValueError) as error:
            raise AssetError("it needs a length in seconds") from error
        tracks = []
        for (bone, channel), points in self._tracks(lines, length, self.reach).items():
            points = curves.thinned(points, TOLERANCES[channel])
            keys = [number for time, value in points for number in (round(time * slower, 4), round(value, 3))]
            tracks.append({"bone": bone, "channel": channel, "keys": keys})
        return {"duration": round(length * slower, 4), "tracks": tracks}

    def _tracks(self, lines, length, reach):
        tracks = {}
        for target, text in lines.items():
            bones, _, kind = target.rpartition(".")
            for bone in bones.split("+"):
                if bone not in self.setup or (kind not in PROPERTIES and kind != "show"):
                    raise AssetError(f"{target} is no BONE.PROPERTY; there are show, {', '.join(PROPERTIES)}")
                try:
                    own = self._choice(bone, text) if kind == "show" else self._moves(bone, kind, text, length, reach)
                except (AssetError, ValueError, TypeError, IndexError, AttributeError) as error:
                    raise AssetError(f"{target}: {text}: {error}") from error
                if own.keys() & tracks.keys():
                    raise AssetError(f"{target} moves what another line moves already")
                tracks |= own
        return tracks

    def _moves(self, bone, kind, text, length, reach):
        rest, channels_of = PROPERTIES[kind]
        setup, tracks = self.setup[bone], {}
        for time, written in curves.parse(text, setup["alpha"] if kind == "alpha" else rest, length):
            for channel, value in channels_of(written, reach).items():
                if channel != "alpha":
                    value = setup[channel] + value if channel in ADDED else setup[channel] * value
                tracks.setdefault((bone, channel), []).append((time, value))
        return tracks

    def _choice(self, bone, text):
        """`happy`, or `0.2 shut, 0.3 open`: one child of the bone is shown at a time."""
        keys = [(float(time), name) for time, name in (["0", *key.split()][-2:] for key in text.split(","))]
        if unknown := {name for _, name in keys} - set(self._children(bone)):
            raise AssetError(f"{', '.join(sorted(unknown))} does not hang on {bone}")
        tracks = {}
        for child in self._children(bone):
            points = [(0, self.setup[child]["alpha"])]
            for time, name in keys:
                points += [(time, points[-1][1]), (time, int(name == child))]
            if any(value != points[0][1] for _, value in points):
                tracks[child, "alpha"] = points
        return tracks
