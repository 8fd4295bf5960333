// Replaced by the gallery.
