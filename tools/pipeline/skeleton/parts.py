"""Cuts a figure's drawings into parts: each element with an id that stands directly in the <svg>."""
import copy
import math
import re
from dataclasses import dataclass
from xml.etree import ElementTree

from .. import AssetError, svg

DEFINITIONS = {"defs", "clipPath", "linearGradient", "radialGradient"}


@dataclass
class Part:
    name: str
    pivot: tuple  # in the drawing's axes, y down
    hidden: bool  # in the setup pose
    adds: bool
    markup: str  # empty: a bone without a picture
    view: tuple  # its drawing's viewBox


class Figure:
    def __init__(self, drawings, borrowed):
        self.parts = []
        definitions = []
        for path in [*drawings, *borrowed]:  # of two shapes with one id, the first counts
            root = svg.parse(path)
            for element in root:
                if svg.local_name(element.tag) in DEFINITIONS:
                    definitions.append(_markup(element))
                elif path in drawings:
                    self.parts.append(_part(element, root, path))
        self.definitions = "".join(definitions)

    def picture(self, part, swap, detail):
        """(image, its left and top in the drawing's axes), or None when nothing is drawn."""
        if not part.markup:
            return None
        left, top, width, height = part.view
        width, height = math.ceil(width * detail), math.ceil(height * detail)
        body = re.sub(r"#([\w-]+)", lambda match: "#" + swap.get(match[1], match[1]), self.definitions + part.markup)
        view = f"{left} {top} {width / detail} {height / detail}"
        text = f'<svg xmlns="{svg.NAMESPACE}" viewBox="{view}" width="{width}" height="{height}">{body}</svg>'
        image = svg.render(text.encode(), part.name)

        box = image.getchannel("A").getbbox()
        if not box:
            return None
        if box[0] == 0 or box[1] == 0 or box[2] == width or box[3] == height:
            raise AssetError(f"{part.name} is cut off by the edge of the viewBox")
        box = (box[0] - 1, box[1] - 1, box[2] + 1, box[3] + 1)  # a clear rim keeps turned edges smooth
        return image.crop(box), (left + box[0] / detail, top + box[1] / detail)


def _part(element, root, path):
    name = element.get("id")
    try:
        x, y = map(float, element.get("data-pivot", "0 0").split())
        left, top, width, height = map(float, root.get("viewBox", "").split())
    except ValueError as error:
        raise AssetError(f"{path.name}: the viewBox, or the data-pivot of {name}, is garbled") from error
    if not name:
        raise AssetError(f"{path.name}: a <{svg.local_name(element.tag)}> belongs to no part")
    hidden = element.attrib.pop("display", "") == "none"
    markup = "" if svg.local_name(element.tag) == "g" and len(element) == 0 else _markup(element)
    return Part(name, (x, y), hidden, element.get("data-blend") == "add", markup, (left, top, width, height))


def _markup(element):
    element = copy.deepcopy(element)
    for inner in element.iter():
        inner.tag = svg.local_name(inner.tag)
    return ElementTree.tostring(element, encoding="unicode").strip()
