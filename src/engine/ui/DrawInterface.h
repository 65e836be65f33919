// DrawInterface.h: draws the interface objects of a canvas in the order of the tree, each over the one before.
#pragma once

class Object;

// Draws an object and all below it, with what their groups and masks do to them. `alpha` is that of all groups above.
void DrawInterface(Object* top, float alpha);
