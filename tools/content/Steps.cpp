// Replaced by the first step.
