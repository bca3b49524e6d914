"""Lays pictures out on pages, for atlases and skeletons alike."""
import io
from dataclasses import dataclass

import numpy
from PIL import Image

PAGE_SIDE = 2048
BORDER = 4  # copies of a picture's outermost pixels, so that filtering never reaches a neighbour
WORTH_TRIMMING = 0.85  # tiles and nine-slices nearly fill their frames, and stay whole


@dataclass
class Placed:
    page: int
    rect: tuple  # x, y, width, height on the page, from the upper left
    size: tuple  # untrimmed
    offset: tuple  # of the rect within the untrimmed picture


def pack(pictures, side=PAGE_SIDE, trim=True):
    """{name: image} to ([page image], {name: Placed}). A picture larger than a page gets one of its own."""
    boxes = {name: _trimmed_box(picture) if trim else (0, 0, *picture.size) for name, picture in pictures.items()}
    cells = {name: _with_border(pictures[name].crop(box)) for name, box in boxes.items()}
    width = _page_width(cells.values(), side)

    layouts, placed = [], {}
    for name in sorted(cells, key=lambda name: (-max(cells[name].size), -min(cells[name].size), name)):
        cell = cells[name]
        page = next((i for i, layout in enumerate(layouts) if layout.find(cell.size)), len(layouts))
        if page == len(layouts):
            layouts.append(_Layout(cell.size if max(cell.size) > side else (width, side)))
        x, y = layouts[page].put(cell)
        rect = (x + BORDER, y + BORDER, cell.width - 2 * BORDER, cell.height - 2 * BORDER)
        placed[name] = Placed(page, rect, pictures[name].size, boxes[name][:2])
    return [layout.image() for layout in layouts], placed


def premultiplied(image):
    return image.convert("RGBa").tobytes()


def png(image):
    """With straight alpha. Clear pixels take their neighbours' colour, or filtering would darken the edges."""
    pixels = numpy.array(image)
    coloured = pixels[..., 3] > 0
    for axis, step in [(0, 1), (0, -1), (1, 1), (1, -1)]:
        takes = numpy.roll(coloured, step, axis) & ~coloured
        pixels[takes, :3] = numpy.roll(pixels, step, axis)[takes, :3]
        coloured |= takes
    file = io.BytesIO()
    Image.fromarray(pixels).save(file, "PNG")
    return file.getvalue()


def _trimmed_box(picture):
    left, top, right, bottom = picture.getchannel("A").getbbox() or (0, 0, 1, 1)
    # One clear pixel stays all round, so that a trimmed edge is filtered as softly as before.
    box = (max(left - 1, 0), max(top - 1, 0), min(right + 1, picture.width), min(bottom + 1, picture.height))
    share = (box[2] - box[0]) * (box[3] - box[1]) / (picture.width * picture.height)
    return box if share < WORTH_TRIMMING else (0, 0, *picture.size)


def _with_border(picture):
    return Image.fromarray(numpy.pad(numpy.array(picture), ((BORDER, BORDER), (BORDER, BORDER), (0, 0)), "edge"))


def _page_width(cells, side):
    """Few pictures make a squarish page in place of one long row."""
    square = int((1.2 * sum(cell.width * cell.height for cell in cells)) ** 0.5)
    return min(side, max([square] + [cell.width for cell in cells]))


class _Layout:
    """One page, as the list of its largest free rectangles (left, top, right, bottom), which may overlap."""

    def __init__(self, size):
        self.free = [(0, 0, *size)]
        self.cells = []

    def find(self, size):
        corners = [(t, l) for l, t, r, b in self.free if r - l >= size[0] and b - t >= size[1]]
        return min(corners)[::-1] if corners else None

    def put(self, cell):
        x, y = self.find(cell.size)
        right, bottom = x + cell.width, y + cell.height
        pieces = set()
        for l, t, r, b in self.free:
            if x >= r or right <= l or y >= b or bottom <= t:
                pieces.add((l, t, r, b))
            else:
                around = [(l, t, x, b), (right, t, r, b), (l, t, r, y), (l, bottom, r, b)]
                pieces.update(piece for piece in around if piece[0] < piece[2] and piece[1] < piece[3])
        self.free = [a for a in pieces if not any(a != b and _holds(b, a) for b in pieces)]
        self.cells.append((x, y, cell))
        return x, y

    def image(self):
        width = max(x + cell.width for x, _, cell in self.cells)
        height = max(y + cell.height for _, y, cell in self.cells)
        page = Image.new("RGBA", (width, height))
        for x, y, cell in self.cells:
            page.paste(cell, (x, y))
        return page


def _holds(outer, inner):
    return outer[0] <= inner[0] and outer[1] <= inner[1] and outer[2] >= inner[2] and outer[3] >= inner[3]
