"""Holds the real sources against the list. What is still missing is no fault: see `tools/assets report`."""
import unittest

from pipeline import report
from pipeline.project import Project


class Sources(unittest.TestCase):
    def test_nothing_is_unasked_for_or_against_the_rules(self):
        result = report.make(Project())
        self.assertEqual(result.unasked + result.faults, [])
