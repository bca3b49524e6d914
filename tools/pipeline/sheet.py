"""Contact sheets: many pictures side by side, on the ground that they will be seen on."""
from concurrent.futures import ThreadPoolExecutor
from fnmatch import fnmatch
from pathlib import Path

from PIL import Image, ImageColor, ImageDraw, ImageFont

from . import AssetError, svg
from .skeleton.preview import Preview
from .steps import skeletons

GAP = 12
CAPTION_HEIGHT = 18
CAPTION_FONT = "NotoSansCJK-Regular.ttc"  # many names are Chinese


def find_pictures(project, words):
    """Each word is a file, a folder, a home, or a pattern of names such as "artifact_1*"."""
    paths = []
    for word in words:
        folders = [folder for folder in (Path(word), project.sources / "pictures" / word) if folder.is_dir()]
        if Path(word).is_file():
            found = [Path(word)]
        elif folders:
            found = sorted(folders[-1].rglob("*.svg"))
        else:
            found = project.files("pictures", word.removesuffix(".png").removesuffix(".svg") + ".svg")
        if not found:
            raise AssetError(f"no picture is called {word}")
        paths += found
    return paths


def load(path):
    return svg.render_file(path) if path.suffix == ".svg" else Image.open(path).convert("RGBA")


def of_files(paths, ground, scale, longest, width):
    with ThreadPoolExecutor() as pool:
        pictures = list(pool.map(load, paths))
    cells = []
    for path, picture in zip(paths, pictures):
        factor = min(scale, longest / max(picture.size))
        size = [max(1, round(side * factor)) for side in picture.size]
        cells.append((path.stem, picture.resize(size, Image.LANCZOS)))
    return compose([cells], ground, width)


def skeleton_rows(project, patterns, only, frames, height, skin):
    """One skeleton: a row for each animation. Several: their setup poses, unless `only` names animations."""
    jobs = [job for job in skeletons.jobs(project) if any(fnmatch(job.name, f"skeleton {p}") for p in patterns)]
    if not jobs:
        raise AssetError(f"no rig is called {' or '.join(patterns)}")
    setups, rows = [], []
    for job in jobs:
        preview = Preview(job.result(job.key(project.sources)), skin)
        scale = height / (preview.data["height"] or height)
        setups += [(job.name.partition(" ")[2], image) for _, image in preview.row(None, [0], scale)]
        for name, animation in preview.data["animations"].items():
            if name in only if only else len(jobs) == 1:
                times = [animation["duration"] * i / max(frames - 1, 1) for i in range(frames)]
                rows.append(preview.row(name, times, scale))
    return rows if only else [setups, *rows]


def compose(groups, ground, width):
    """Lays groups of (caption, image) out in rows; each group starts a new row. `ground` is a colour or an image."""
    font = ImageFont.truetype(CAPTION_FONT, 13)
    places, bottom, right = [], GAP, 0
    for cells in groups:
        x, top = GAP, bottom
        for caption, picture in cells:
            cell_width = max(picture.width, round(font.getlength(caption)))
            if x > GAP and x + cell_width + GAP > width:
                x, top = GAP, bottom
            places.append((x, top, caption, picture))
            x += cell_width + GAP
            bottom, right = max(bottom, top + CAPTION_HEIGHT + picture.height + GAP), max(right, x)

    sheet = _ground(ground, (right, bottom))
    pen = ImageDraw.Draw(sheet)
    for x, y, caption, picture in places:
        pen.text((x, y - 2), caption, font=font, fill="white", stroke_width=1, stroke_fill="black")
        sheet.alpha_composite(picture, (x, y + CAPTION_HEIGHT))
    return sheet.convert("RGB")


def ground_of(project, word):
    try:
        return ImageColor.getrgb(word)
    except ValueError:
        return load(find_pictures(project, [word])[0])


def _ground(ground, size):
    if not isinstance(ground, Image.Image):
        return Image.new("RGBA", size, ground)
    sheet = Image.new("RGBA", size, "black")
    for y in range(0, size[1], ground.height):
        for x in range(0, size[0], ground.width):
            sheet.alpha_composite(ground, (x, y))
    return sheet
