"""Drawing SVG files, and the rules that they keep."""
import io
import subprocess
from xml.etree import ElementTree

from PIL import Image

from . import AssetError, cache

NAMESPACE = "http://www.w3.org/2000/svg"
ALLOWED_ELEMENTS = set(
    "svg g defs use title desc clipPath linearGradient radialGradient stop "
    "path circle ellipse rect line polygon polyline".split()
)
FORBIDDEN_ATTRIBUTES = {"style", "class", "filter", "mask"}


def render(text, name):
    """The picture of an SVG text (bytes) at its own size, with straight alpha."""

    def convert():
        result = subprocess.run(["rsvg-convert"], input=text, capture_output=True)
        if result.returncode != 0:
            raise AssetError(f"{name}: {result.stderr.decode().strip()}")
        return result.stdout

    return Image.open(io.BytesIO(cache.remembered(cache.key_of("svg", text), convert))).convert("RGBA")


def render_file(path):
    return render(path.read_bytes(), path.name)


def parse(path):
    try:
        return ElementTree.parse(path).getroot()
    except (ElementTree.ParseError, OSError) as error:
        raise AssetError(f"{path.name}: {error}") from error


def local_name(name):
    return name.rpartition("}")[2]


def size_of(root):
    """Width and height as the file states them; None when they are not plain numbers."""
    try:
        return float(root.get("width", "")), float(root.get("height", ""))
    except ValueError:
        return None


def forbidden_features(root):
    """What a drawing uses against assets/STYLE.md."""
    found, ids = set(), set()
    for element in root.iter():
        if local_name(element.tag) not in ALLOWED_ELEMENTS:
            found.add(f"<{local_name(element.tag)}>")
        for name, value in element.attrib.items():
            if name in FORBIDDEN_ATTRIBUTES:
                found.add(f"{name}=")
            elif local_name(name) == "href" and not value.startswith("#"):
                found.add("a link out of the file")
            elif name == "id":
                if value in ids:
                    found.add(f"the id {value} twice")
                ids.add(value)
    return sorted(found)
