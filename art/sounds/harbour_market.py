"""Sounds of the boat market."""

from effects import effect
from synth import np, soft_ends, time


@effect(-4)
def selfCheckoutBeep():
    """Two quick notes. The second one is higher."""
    t = time(.09)
    return soft_ends(np.sin(2 * np.pi * np.where(t < .0405, 2350, 2800) * t), .0027, .01)
