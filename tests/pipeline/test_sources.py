"""Holds the real sources against the list, as `tools/assets report` does."""
import unittest

from pipeline import report
from pipeline.project import Project


class Sources(unittest.TestCase):
    def test_nothing_is_missing_unasked_for_or_against_the_rules(self):
        result = report.make(Project())
        self.assertEqual(result.missing, {})
        self.assertEqual(result.unasked + result.faults, [])
