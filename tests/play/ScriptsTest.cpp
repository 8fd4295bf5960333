// Replaced by the first script.
