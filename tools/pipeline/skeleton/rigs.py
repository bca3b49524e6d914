"""Finds the rigs and fills in what each takes over from the one that it is `like`."""
import yaml

from .. import AssetError

FILE_LISTS = ("drawings", "borrow")
FIELDS = {"like", "detail", "reach", "swap", "skins", "bones", "setup", "animations", *FILE_LISTS}
DROPPED = "none"


def read_all(project):
    """{name: (file, rig)} without the patterns, whose names begin with a dot. All plain values are texts."""
    written = {}
    for path in project.files("skeletons", "*.yaml"):
        try:
            rigs = yaml.load(path.read_text(encoding="utf-8"), yaml.CBaseLoader)
        except yaml.YAMLError as error:
            raise AssetError(f"{path}: {error}") from error
        for name, rig in (rigs or {}).items():
            if name in written:
                raise AssetError(f"{path}: {name} is also in {written[name][0]}")
            if not isinstance(rig, dict) or rig.keys() - FIELDS:
                raise AssetError(f"{path}: {name} may hold only {', '.join(sorted(FIELDS))}")
            files = {key: [(path.parent / file).resolve() for file in rig[key]] for key in FILE_LISTS if key in rig}
            for file in sum(files.values(), []):
                if not file.is_file():
                    raise AssetError(f"{path}: {name} needs {file}")
            written[name] = (path, rig | files)

    rigs = {name: rig for name, (_, rig) in written.items()}
    return {name: (path, resolved(name, rigs)) for name, (path, _) in written.items() if not name.startswith(".")}


def resolved(name, entries, trail=()):
    """The entry laid over those that it is `like`: one name, or a list of which the later ones win."""
    if name not in entries or name in trail:
        raise AssetError(f"{trail[-1]} can't be like {name}")
    own = dict(entries[name])
    models = own.pop("like", [])
    result = {}
    for model in [models] if isinstance(models, str) else models:
        result = _merged(result, resolved(model, entries, (*trail, name)))
    return _merged(result, own)


def _merged(base, changes):
    result = dict(base)
    for key, value in changes.items():
        if value == DROPPED and key in base:
            del result[key]
        elif isinstance(value, dict) and isinstance(base.get(key), dict):
            result[key] = _merged(base[key], value)
        else:
            result[key] = value
    return result
