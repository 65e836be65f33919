"""Levels 91 to 120: the snow, the seabed and the lava once more. How they are written stands in make_levels.py."""
from level_tools import *

# ---- Ways drawn by hand

# ---- Levels: each has one idea

LEVELS = {
}
