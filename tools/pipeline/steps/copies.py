"""Files that the game reads as people write them: tables, shaders and particles."""
from xml.etree import ElementTree

from .. import AssetError
from ..job import Job

KINDS = ("text", "shader", "particle")
HOMES = [
    ("tables", "*.xml", "res/xml"),
    ("tables", "*.txt", "res"),
    ("shaders", "*.fsh", "res/shaders"),
    ("particles", "*.plist", "res/particle"),
]


def offers(project):
    return {(home, path.name): path for folder, pattern, home in HOMES for path in project.files(folder, pattern)}


def jobs(project):
    for (home, name), path in offers(project).items():
        yield Job(f"{home}/{name}", make, (f"{home}/{name}", path), (path,))


def faults(project):
    return []


def make(name, path):
    content = path.read_bytes()
    if path.suffix in (".xml", ".plist"):
        try:
            ElementTree.fromstring(content)
        except ElementTree.ParseError as error:
            raise AssetError(error) from error
    return {name: content}
