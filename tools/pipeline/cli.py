"""The commands of tools/assets. Each imports what it needs itself, so that `build` starts at once."""
import argparse
import os
import signal
import sys
import time
from pathlib import Path

from . import AssetError
from .project import CHECKOUT, Project

KEY_VARIABLE = "SUGARSPELL_ATLAS_KEY"
PANEL_COLOUR = "#282541"
FLOOR_COLOUR = "#5b5d9a"


def build(project, options):
    from . import builder

    signal.signal(signal.SIGINT, signal.SIG_DFL)  # Python's own handler waits for what the workers have begun: minutes
    start = time.monotonic()
    if written := builder.build(project):
        print(f"assets: {len(written)} brought up to date in {time.monotonic() - start:.1f} s")


def report(project, options):
    from . import report

    result = report.make(project)
    print("\n".join(report.lines(result, options.homes)))
    return 1 if result.missing or result.unasked or result.faults else 0


def sheet(project, options):
    from . import sheet

    paths = sheet.find_pictures(project, options.pictures)
    ground = sheet.ground_of(project, options.on)
    _save(sheet.of_files(paths, ground, options.scale, options.longest, options.width), options.out)


def skeleton(project, options):
    from . import sheet

    rows = sheet.skeleton_rows(project, options.names, options.only, options.frames, options.height, options.skin)
    _save(sheet.compose(rows, sheet.ground_of(project, options.on), options.width), options.out)


def _save(image, path):
    path.parent.mkdir(parents=True, exist_ok=True)
    image.save(path)
    print(path)


def _atlas_key():
    try:
        key = tuple(int(word, 16) for word in os.environ.get(KEY_VARIABLE, "").replace(",", " ").split())
        if len(key) in (0, 4) and all(0 <= word < 2**32 for word in key):
            return key if any(key) else ()
    except ValueError:
        pass
    raise AssetError(f"{KEY_VARIABLE} must hold four hexadecimal words of 32 bits")


def _parser():
    parser = argparse.ArgumentParser(prog="tools/assets", description="See assets/README.md.")
    parser.set_defaults(run=build)
    commands = parser.add_subparsers()

    def command(run, summary):
        added = commands.add_parser(run.__name__, help=summary, description=summary)
        added.set_defaults(run=run)
        return added

    def sheet_command(run, summary):
        added = command(run, summary)
        added.add_argument("--on", default=PANEL_COLOUR, help="the ground: a colour, or a picture to tile")
        added.add_argument("--width", type=int, default=1600, help="of the sheet")
        added.add_argument("-o", "--out", type=Path, default=CHECKOUT / "build" / "sheet.png")
        return added

    command(build, f"bring build/assets up to date; atlases are enciphered when {KEY_VARIABLE} is set")

    added = command(report, "what is missing, what nobody asks for, what breaks a rule (each fails)")
    added.add_argument("homes", nargs="*", help="name the missing files of these homes only")

    added = sheet_command(sheet, "write a contact sheet of pictures")
    added.add_argument("pictures", nargs="+", help="files, folders, homes or patterns of names")
    added.add_argument("--scale", type=float, default=1)
    added.add_argument("--longest", type=int, default=760, help="larger pictures shrink to this side")

    added = sheet_command(skeleton, "write a skeleton's animations as a sheet, or the setup poses of several")
    added.add_argument("names", nargs="+", help="names or patterns of names")
    added.add_argument("--only", nargs="+", metavar="ANIMATION")
    added.add_argument("--frames", type=int, default=8, help="of each animation")
    added.add_argument("--height", type=int, default=150, help="of the figure, in pixels")
    added.add_argument("--skin")
    added.set_defaults(on=FLOOR_COLOUR)
    return parser


def main():
    options = _parser().parse_args()
    try:
        return options.run(Project(atlas_key=_atlas_key()), options)
    except AssetError as error:
        print(error, file=sys.stderr)
        return 1


if __name__ == "__main__":
    sys.exit(main())
