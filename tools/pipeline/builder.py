"""Brings the output folder up to date: runs the jobs whose keys have changed and removes what no job made."""
import fcntl
import json
import os
from pathlib import Path

from . import AssetError, cache

RECORD = ".record.json"  # in the output: {"stamp": of all sources, "jobs": {name: [key, [files]]}}


def build(project):
    """Answers the names of the jobs whose files were written. Raises one AssetError for all that failed."""
    project.output.mkdir(parents=True, exist_ok=True)
    with open(project.output / RECORD, "a+", encoding="utf-8") as file:
        fcntl.flock(file, fcntl.LOCK_EX)  # both presets build into the same folder
        file.seek(0)
        try:
            record = json.load(file)
        except ValueError:
            record = {"stamp": None, "jobs": {}}
        done = {name: entry for name, entry in record["jobs"].items() if _all_exist(project, entry[1])}
        stamp = _stamp(project)
        if stamp == record["stamp"] and len(done) == len(record["jobs"]):
            return []

        file.truncate(0)  # an interrupted run leaves no record that vouches for half-written files
        done, written, errors = _update(project, done)
        _remove_all_but(project, {path for _, paths in done.values() for path in paths} | {RECORD})
        json.dump({"stamp": None if errors else stamp, "jobs": done}, file)
    cache.forget_unused()
    if errors:
        raise AssetError("\n".join(errors))
    return written


def _update(project, earlier):
    # Imported late: the steps' libraries take longer to load than a run with nothing to do.
    from concurrent.futures import ProcessPoolExecutor

    from .steps import STEPS

    done, running, written, errors = {}, [], [], []
    with ProcessPoolExecutor() as pool:
        for job in [job for step in STEPS for job in step.jobs(project)]:
            key = job.key(project.sources)
            if job.name in earlier and earlier[job.name][0] == key:
                done[job.name] = earlier[job.name]
            else:
                running.append((job, key, pool.submit(_run, job, key, project.output)))
        for job, key, future in running:
            try:
                done[job.name] = [key, future.result()]
                written.append(job.name)
            except AssetError as error:
                errors.append(f"{job.name}: {error}")
    return done, written, errors


def _run(job, key, output):
    files = job.result(key)
    for name, content in files.items():
        path = output / name
        path.parent.mkdir(parents=True, exist_ok=True)
        beside = path.with_name(path.name + ".new")  # a running game never reads half a file
        beside.write_bytes(content)
        beside.replace(path)
    return sorted(files)


def _stamp(project):
    """Changes whenever a source or the pipeline itself is touched, or a package upgraded; reads no content."""
    states = []
    for top in (project.sources, Path(__file__).parent):
        for folder, folders, names in os.walk(top):
            folders[:] = [name for name in folders if name != "__pycache__"]
            for name in names:
                state = os.stat(f"{folder}/{name}")
                states.append((folder, name, state.st_size, state.st_mtime_ns))
    return cache.key_of(sorted(states), project.atlas_key)


def _all_exist(project, names):
    return all((project.output / name).exists() for name in names)


def _remove_all_but(project, names):
    for path in sorted(project.output.rglob("*"), reverse=True):
        if path.is_dir():
            if not any(path.iterdir()):
                path.rmdir()
        elif path.relative_to(project.output).as_posix() not in names:
            path.unlink()
