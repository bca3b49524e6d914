"""The table of rooms, from the grids and motifs of assets/rooms."""
from ..job import Job
from ..rooms import plan, room, table

KINDS = ()  # a text like the tables that are copied
HOME, NAME = "res/xml", "guankias.xml"


def sources(project):
    """The enemy table, then the grids."""
    return project.sources / "tables" / "enemy_config.xml", *project.files("rooms", "*.txt")


def offers(project):
    return {(HOME, NAME): path for path in project.files("rooms", plan.MOTIFS)}


def jobs(project):
    if offers(project):
        yield Job(f"{HOME}/{NAME}", make, sources(project), sources(project))


def faults(project):
    return []


def make(enemy_table, *grids):
    roster = room.read_roster(enemy_table)
    return {f"{HOME}/{NAME}": table.to_xml(plan.all_rooms(grids, roster), roster).encode()}
