"""Writes the three files of a skeleton; engine/FORMATS.md describes them."""
import json

from .. import AssetError, packing
from . import motion, parts


def files_of(name, rig, size):
    if "drawings" not in rig:
        raise AssetError("the rig names no drawings")
    figure = parts.Figure(rig["drawings"], rig.get("borrow", []))
    moves = motion.Motion(rig, figure.parts)
    detail, swap = float(rig.get("detail", 1)), rig.get("swap", {})
    images = []

    def picture(part, swap):
        drawn = figure.picture(part, swap, detail)
        if not drawn:
            return {}
        image, (left, top) = drawn
        if image not in images:
            images.append(image)
        width, height = image.width / detail, image.height / detail
        box = [left - part.pivot[0], part.pivot[1] - top - height, width, height]
        return {"frame": images.index(image), "box": [round(number, 2) for number in box]}

    drawn = [part for part in figure.parts if part.markup]
    plain = {part.name: picture(part, swap) for part in drawn}
    skins = {}
    for skin, changes in rig.get("skins", {}).items():
        worn = {part.name: picture(part, swap | changes) for part in drawn}
        skins[skin] = {slot: own for slot, own in worn.items() if own != plain[slot]}

    pages, placed = packing.pack(dict(enumerate(images)), trim=False)
    if len(pages) != 1:
        raise AssetError("the parts must fill one page, and no more: lower the detail")
    skeleton = {
        "width": size[0],
        "height": size[1],
        "bones": moves.bones(),
        "slots": [{"name": part.name, "bone": part.name, "adds": part.adds} | plain[part.name] for part in drawn],
        "skins": skins,
        "animations": moves.animations(),
    }
    return {
        f"{name}.json": _json(skeleton),
        f"{name}.atlas": _json({"frames": [placed[index].rect for index in range(len(images))]}),
        f"{name}.png": packing.png(pages[0]),
    }


def _json(value):
    return json.dumps(value, separators=(",", ":")).encode()
