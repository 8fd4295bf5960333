// What must be there before `main`: the player's folder.
Module.preRun = [Module.preRun || []].flat().concat(async () => {
    addRunDependency('player');
    await PageDisk.start('/player', ['caches', 'video', 'texture']);
    removeRunDependency('player');
});
