"""From a rig and its drawings to the files that the engine reads. assets/skeletons/README.md is the rigs' manual."""
