// Programs.h: the shader programs with which StepSender draws. Each is made when it is first needed.
#pragma once

struct DrawStep;

namespace Programs {
// The driver uses a program that can draw this step from now on, with all of the step's settings but its textures.
void Use(const DrawStep& step);
// The same with a program that fills the whole target, for steps that change only the stencil. Draw one triangle with it.
void UseCover();
}  // namespace Programs
