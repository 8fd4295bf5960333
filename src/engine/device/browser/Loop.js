// Runs the game, a picture at a time. What a turn has saved is stored before its picture is seen.
const PageLoop = {
    run() {
        const turn = now => {
            PageWindow.follow();
            _PageTick(now);
            PageDisk.whenSettled(() => {
                _PageDraw();
                requestAnimationFrame(turn);
            });
        };
        requestAnimationFrame(turn);
    },
};
