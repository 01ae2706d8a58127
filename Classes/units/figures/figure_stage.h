#pragma once

#include "Classes/ui/kit/widget.h"

class RoleShow;

/// Stands the figure in the middle of a canvas, with its feet `raised` above the lower edge.
void putOnStage(Widget stage, RoleShow* figure, float raised = 0);
/// The same, with a halo on the ground. Clearing the canvas takes both.
void putOnStageInHalo(Widget stage, RoleShow* figure, float raised = 0);
