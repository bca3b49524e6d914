"""The steps of the pipeline, one module for each sort of asset. A step has:

KINDS               the kinds of list.tsv that it makes
jobs(project)       its work, as Jobs
offers(project)     {(home, name): source file} of all that its sources make, for the report
faults(project)     lines for the report about sources that break a rule
"""
from . import copies, fonts, pictures, rooms, skeletons, sounds

STEPS = [fonts, rooms, sounds, pictures, skeletons, copies]  # the slowest first, so that no core waits at the end
