"""assets/pictures/HOME/NAME.svg: a frame of the atlas HOME, or a loose PNG when HOME is a folder."""
import plistlib
from collections import defaultdict

from .. import AssetError, packing, svg, texture
from ..job import Job

KINDS = ("picture", "frame")
ATLAS_FOLDER = "res/plist"
THEMED_ATLASES = {"theme_home": "res/theme_xmas", "theme_game": "res/theme_xmas"}


def offers(project):
    top = project.sources / "pictures"
    return {
        (path.parent.relative_to(top).as_posix(), path.stem + ".png"): path
        for path in project.files("pictures", "*.svg")
    }


def jobs(project):
    atlases = defaultdict(list)
    for (home, name), path in offers(project).items():
        if "/" in home:
            yield Job(f"{home}/{name}", make_loose, (f"{home}/{name}", path), (path,))
        else:
            atlases[home].append(path)
    for home, paths in atlases.items():
        yield Job(f"atlas {home}", make_atlas, (home, paths, project.atlas_key), tuple(paths))


def faults(project):
    sizes = {(row.home, row.name): row.pixels for row in project.wanted_of(*KINDS)}
    for place, path in offers(project).items():
        label = path.relative_to(project.sources)
        try:
            root = svg.parse(path)
        except AssetError as error:
            yield str(error)
            continue
        if place in sizes and svg.size_of(root) != sizes[place]:
            width, height = sizes[place]
            yield f"{label} is {root.get('width')}x{root.get('height')}, the list says {width}x{height}"
        if features := svg.forbidden_features(root):
            yield f"{label} uses {', '.join(features)}"


def make_loose(name, path):
    return {name: packing.png(svg.render_file(path))}


def make_atlas(home, paths, key):
    pages, placed = packing.pack({path.stem + ".png": svg.render_file(path) for path in paths})
    page_names = [f"{home}-{i + 1}.tex" if i else f"{home}.tex" for i in range(len(pages))]
    frames = {
        name: {"page": at.page, "rect": _words(at.rect), "size": _words(at.size), "offset": _words(at.offset)}
        for name, at in placed.items()
    }
    files = {name: texture.encode(page, key) for name, page in zip(page_names, pages)}
    files[f"{home}.plist"] = plistlib.dumps({"pages": page_names, "frames": frames})
    return {f"{THEMED_ATLASES.get(home, ATLAS_FOLDER)}/{name}": content for name, content in files.items()}


def _words(numbers):
    return " ".join(map(str, numbers))
