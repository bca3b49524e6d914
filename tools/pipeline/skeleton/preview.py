"""Draws a skeleton from its three files, as the engine would."""
import io
import json
import math

import numpy
from PIL import Image, ImageDraw

from . import motion


class Preview:
    def __init__(self, files, skin=None):
        by_ending = {name.rpartition(".")[2]: content for name, content in files.items()}
        self.data = json.loads(by_ending["json"])
        page = Image.open(io.BytesIO(by_ending["png"])).convert("RGBa")
        self.frames = [page.crop((x, y, x + w, y + h)) for x, y, w, h in json.loads(by_ending["atlas"])["frames"]]
        self.skin = self.data["skins"].get(skin, {})

    def bones(self, animation, time):
        """{name: (matrix, alpha)}; the setup pose when the animation is None."""
        channels = {bone["name"]: motion.NEUTRAL | bone for bone in self.data["bones"]}
        for track in self.data["animations"][animation]["tracks"] if animation else []:
            value = numpy.interp(time + 1e-6, track["keys"][::2], track["keys"][1::2])
            channels[track["bone"]][track["channel"]] = value
        placed = {None: (numpy.identity(3), 1)}
        for name, own in channels.items():
            sine, cosine = math.sin(math.radians(own["rotation"])), math.cos(math.radians(own["rotation"]))
            turned = numpy.array([[cosine, -sine, own["x"]], [sine, cosine, own["y"]], [0, 0, 1]])
            shaped = numpy.array([[own["scaleX"], own["lean"] * own["scaleY"], 0], [0, own["scaleY"], 0], [0, 0, 1]])
            space, alpha = placed[own.get("parent")]
            placed[name] = (space @ turned @ shaped, alpha * min(max(own["alpha"], 0), 1))
        return placed

    def row(self, animation, times, scale):
        """[(caption, image)], all cut alike. The setup pose also shows the size that the game takes it to have."""
        poses = [list(self._layers(animation, time, scale)) for time in times]
        half, height = self.data["width"] * scale / 2, self.data["height"] * scale
        corners = [(-half, -height), (half, 0)]
        for image, matrix, _, _ in sum(poses, []):
            corners += [(matrix @ (x, y, 1))[:2] for x in (0, image.width) for y in (0, image.height)]
        (left, top), (right, bottom) = numpy.min(corners, axis=0) - 2, numpy.max(corners, axis=0) + 2
        shift = numpy.array([[1, 0, -left], [0, 1, -top], [0, 0, 1]])

        cells = []
        for time, layers in zip(times, poses):
            cell = _painted(layers, shift, (round(right - left), round(bottom - top)))
            marks = Image.new("RGBA", cell.size)
            box = (-half - left, (0 if animation else -height) - top, half - left, -top)
            ImageDraw.Draw(marks).rectangle(box, outline=(255, 255, 255, 70))
            cells.append((f"{animation} {time:.2f}" if animation else "setup", Image.alpha_composite(marks, cell)))
        return cells

    def _layers(self, animation, time, scale):
        bones = self.bones(animation, time)
        for slot in self.data["slots"]:
            picture = self.skin.get(slot["name"], slot)
            space, alpha = bones[slot["bone"]]
            if "frame" in picture and alpha > 0 and abs(numpy.linalg.det(space)) > 1e-6:
                left, bottom, width, height = picture["box"]
                size = (math.ceil(width * scale), math.ceil(height * scale))
                on_bone = [[width / size[0], 0, left], [0, -height / size[1], bottom + height], [0, 0, 1]]
                image = self.frames[picture["frame"]].resize(size, Image.LANCZOS)
                yield image, numpy.diag([scale, -scale, 1]) @ space @ on_bone, alpha, slot["adds"]


def _painted(layers, shift, size):
    canvas = numpy.zeros((size[1], size[0], 4), numpy.float32)
    for image, matrix, alpha, adds in layers:
        backwards = numpy.linalg.inv(shift @ matrix)[:2].ravel()
        pixels = image.transform(size, Image.AFFINE, tuple(backwards), Image.BILINEAR).tobytes()
        layer = numpy.frombuffer(pixels, numpy.uint8).reshape(canvas.shape) * numpy.float32(alpha)
        canvas = layer + canvas * (1 if adds else 1 - layer[..., 3:] / 255)
    return Image.frombytes("RGBa", size, canvas.clip(0, 255).astype(numpy.uint8).tobytes()).convert("RGBA")
