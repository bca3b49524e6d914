"""The asset pipeline: from what people edit in assets/ to what the game loads from build/assets/."""


class AssetError(Exception):
    """A fault in a source file, told in words that its author can act on."""
