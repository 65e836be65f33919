// ComboFxConfig.cpp: the fields of the table.
#include "level/config/ComboFxConfig.h"

FIELDS_OF(ColorGradient, topLeft, topRight, bottomLeft, bottomRight)
FIELDS_OF(ComboFxConfigItem, under1Gradient, under2VertexColor, above1VertexColor, above2Gradient)
FIELDS_OF(ComboFxConfig, listConfig)
