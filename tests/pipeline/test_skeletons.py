import json

from fixture import ProjectTest

from pipeline import AssetError, builder, report
from pipeline.skeleton.preview import Preview

FIGURE = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-100 -200 200 220">
<rect id="body" data-pivot="0 -10" x="-20" y="-100" width="40" height="100" fill="#ff0000"/>
<g id="eyes" data-pivot="10 -90"/>
<circle id="open" data-pivot="10 -90" cx="10" cy="-90" r="5"/>
<circle id="shut" data-pivot="10 -90" cx="10" cy="-90" r="3" display="none"/>
</svg>"""

RIGS = """
small:
  drawings: [figure.svg]
  bones: {body: [eyes], eyes: [open, shut]}
  animations:
    hop:
      length: 1
      body.y: 0.5 -40 out, 1 0 linear
      eyes.show: 0.5 shut, 0.6 open
    bow: {length: 1, body.turn: 1 90}
big:
  like: small
  reach: 2
  skins: {ice: {ff0000: 0000ff}}
  animations:
    hop: {slower: 2}
    bow: none
"""


class Skeletons(ProjectTest):
    def setUp(self):
        super().setUp()
        self.list("skeleton small res/s 40x100 -", "skeleton big res/s 40x100 puppet; animations hop bow; slot eyes")
        self.write("skeletons/f/figure.svg", FIGURE)

    def build(self, rigs=RIGS):
        self.write("skeletons/f/rig.yaml", rigs)
        builder.build(self.project)

    def preview(self, name, skin=None):
        return Preview({path.name: path.read_bytes() for path in self.project.output.glob(f"res/s/{name}.*")}, skin)

    def test_keys_become_the_engines_axes(self):
        self.build()
        cases = [  # skeleton, animation, time: where the eyes are, and whether they are open
            ("small", None, 0, (10, 90), 1),
            ("small", "hop", 0.25, (10, 120), 1),
            ("small", "hop", 0.5, (10, 130), 0),
            ("small", "hop", 0.75, (10, 110), 1),
            ("small", "bow", 1, (80, 0), 1),
            ("big", "hop", 1, (10, 170), 0),
        ]
        for name, animation, time, place, is_open in cases:
            with self.subTest(f"{name} {animation} {time}"):
                bones = self.preview(name).bones(animation, time)
                self.assertEqual(tuple(bones["eyes"][0][:2, 2].round()), place)
                self.assertEqual((bones["open"][1], bones["shut"][1]), (is_open, 1 - is_open))

    def test_a_variant_holds_only_what_it_keeps_and_a_skin_only_what_it_changes(self):
        self.build()
        big = json.loads((self.project.output / "res/s/big.json").read_text())
        self.assertEqual(list(big["animations"]), ["hop"])
        self.assertEqual(list(big["skins"]["ice"]), ["body"])
        self.assertEqual(big["slots"][0]["box"], [-21, -11, 42, 102])
        [(_, image)] = self.preview("big", "ice").row(None, [0], 1)
        self.assertEqual(image.getpixel((image.width // 2, image.height // 2)), (0, 0, 255, 255))

    def test_mistakes_are_named(self):
        for right, wrong, told in [
            ("body.turn", "belly.turn", "belly.turn is no BONE.PROPERTY"),
            ("0.5 -40 out", "1.5 -40 out", "key at 1.5"),
            ("0.5 -40 out", "0.5 -40 owt", "owt is none of"),
            ("0.5 shut", "0.5 body", "body does not hang on eyes"),
            ("[open, shut]", "[open, shut, body]", "hang on each other"),
            ("like: small", "like: big", "big can't be like big"),
        ]:
            with self.subTest(wrong), self.assertRaisesRegex(AssetError, told):
                self.build(RIGS.replace(right, wrong))

    def test_the_report_knows_what_code_needs(self):
        self.build()
        faults = report.make(self.project).faults
        self.assertEqual(faults, ["skeleton big lacks the animation bow", "skeleton big lacks the slot eyes"])
