// Runs the game, a picture at a time. What a turn has saved is stored before its picture is seen.
const PageLoop = {
    hasCrashed: false,

    run() {
        const turn = now => this.guard(() => {
            PageWindow.follow();
            _PageTick(now);
            PageDisk.whenSettled(() => this.guard(() => {
                _PageDraw();
                requestAnimationFrame(turn);
            }));
        });
        requestAnimationFrame(turn);
    },

    /// Whatever is thrown out of a turn, the game or its page has thrown it.
    guard(step) {
        if (this.hasCrashed) return;
        try {
            step();
        } catch (error) {
            console.error(error);
            PageWindow.hearCrash();
        }
    },
};
