// Runs the game, a picture at a time.
const PageLoop = {
    run() {
        const turn = now => {
            requestAnimationFrame(turn);
            if (document.hidden) return;
            PageWindow.follow();
            _PageTick(now);
            _PageDraw();
        };
        requestAnimationFrame(turn);
    },
};
