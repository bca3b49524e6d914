"""The rooms of the game. assets/rooms/README.md tells how to work with them."""
