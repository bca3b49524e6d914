"""From the recipes of assets/sounds and assets/music to mp3 files. assets/sounds/README.md explains the recipes."""
