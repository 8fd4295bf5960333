// Stands in for the page, since nobody sees the game.
const PagePictures = { start() {}, drop() {}, pictures: new Map() };
Module.preRun = () => { ENV.HOME = '/'; }; // The reader of packages wants one that exists.
