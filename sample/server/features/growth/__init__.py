"""What makes a hero stronger beside his equipment. "!growth" brings the materials."""
from features.growth import crafting, cube, fashion, spirit, supplies, wings  # noqa: F401
