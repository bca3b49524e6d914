"""The recipes of assets/sounds and assets/music: one mp3 for each, with the folder and length that the list gives."""
from .. import AssetError
from ..audio import mixing, mp3, reading, recipes
from ..job import Job

KINDS = ("sound", "music")


def offers(project):
    homes = {row.name: row.home for row in project.wanted_of(*KINDS)}
    return {(homes.get(name, "res/audio"), name): path for name, (path, _) in _recipes(project).items()}


def jobs(project):
    try:
        found = _recipes(project)
    except AssetError as error:
        yield Job("sounds", refuse, (str(error),))  # fails as a job, so that the other steps get done
        return
    for row in sorted(project.wanted_of(*KINDS), key=lambda row: -float(row.size)):
        if row.name in found:
            name = f"{row.home}/{row.name}"
            yield Job(name, make, (name, found[row.name][1], float(row.size)))


def faults(project):
    return []


def make(name, recipe, seconds):
    is_music = isinstance(recipe, recipes.Piece)
    sound = mixing.music(recipe, seconds) if is_music else mixing.effect(recipe, seconds)
    return {name: mp3.encode(sound, loops=is_music)}


def refuse(message):
    raise AssetError(message)


def _recipes(project):
    paths = project.files("sounds", "*.txt") + project.files("music", "*.txt")
    return {f"{name}.mp3": entry for name, entry in reading.read_all(paths).items()}
