// What must be there before `main`: the player's folder.
Module.preRun.push(async () => {
    addRunDependency('player');
    const isKnown = await PageDisk.start('/player', ['caches', 'video', 'texture']);
    // A folder of this name is enough for the game to know the device by it.
    const id = isKnown ? '' : await PageDevice.recall();
    if (id) FS.mkdirTree(`/player/local/${id}`);
    removeRunDependency('player');
});
