"""Results kept by the content that went into them, shared by all checkouts of a user."""
import fcntl
import hashlib
import os
import pickle
import subprocess
import time
from functools import cache as once
from pathlib import Path

UNUSED_SECONDS = 14 * 24 * 3600
PACKAGE_LIST, PACKAGE_HEADING = Path(__file__).parents[1] / "packages.txt", "# The asset pipeline\n"


def folder():
    return Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "sugarspell" / "assets"


@once
def installed_versions():
    """Of the fonts, converters and libraries that the pipeline works with. They shape a result as its sources do."""
    packages = PACKAGE_LIST.read_text().split(PACKAGE_HEADING)[1].split("\n\n")[0].split()
    return subprocess.run(["dpkg-query", "--show", *packages], capture_output=True).stdout


def key_of(*parts):
    """A digest of bytes and of plain values, which count by their repr. An upgraded package changes all keys."""
    digest = hashlib.sha256(installed_versions())
    for part in parts:
        data = part if isinstance(part, bytes) else repr(part).encode()
        digest.update(len(data).to_bytes(8, "little") + data)
    return digest.hexdigest()[:32]


def remembered(key, compute):
    """The value kept under the key. Of several processes that miss it one computes, the others wait."""
    folder().mkdir(parents=True, exist_ok=True)
    with open(folder() / key, "a+b") as file:
        fcntl.flock(file, fcntl.LOCK_EX)
        os.utime(file.fileno())
        file.seek(0)
        try:
            return pickle.load(file)
        except (EOFError, pickle.UnpicklingError):  # new, or its writer was interrupted
            pass
        value = compute()
        file.truncate(0)
        pickle.dump(value, file)
        return value


def forget_unused():
    for entry in folder().glob("*"):
        try:
            if time.time() - entry.stat().st_mtime > UNUSED_SECONDS:
                entry.unlink()
        except FileNotFoundError:  # another checkout was faster
            pass
