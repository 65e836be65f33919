"""Levels 61 to 90: the jungle, the beach and the desert once more. How they are written stands in make_levels.py."""
from level_tools import *

# ---- Ways drawn by hand

# ---- Levels: each has one idea

LEVELS = {
}
