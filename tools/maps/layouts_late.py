"""The rooms that only one place has, from the fifth chapter on, and the grounds of its bosses."""
import rooms_light
import rooms_market
import rooms_mole
import rooms_rope
import rooms_salt
from land import own_ground

PLACES = {5: rooms_light, 6: rooms_salt, 7: rooms_market, 8: rooms_rope, 9: rooms_mole}
ROOMS = {name: layout for place in PLACES.values() for name, layout in place.ROOMS.items()}
GROUNDS = {(name, chapter): own_ground(name, *ground) for chapter, place in PLACES.items()
           for name, ground in place.GROUNDS.items()}
