// The page's side of Window.cpp: the canvas, fingers and keys, and what becomes of the page.
const PageWindow = {
    canvas: null,
    notch: 0, // Pixels of the canvas, at its top.
    sides: 0, // The same at its left and right, where the notch of a turned phone is.
    foot: 0, // The same at its foot, which the system's bar covers.
    resting: false,

    open() {
        this.canvas = document.getElementById('game');
        for (const side of ['top', 'left', 'right', 'bottom'])
            document.documentElement.style.setProperty(`--${side}`, `env(safe-area-inset-${side}, 0px)`);
        this.follow();
    },

    /// Keeps the canvas as sharp as the screen, but no sharper than eyes can tell and cheap phones can draw.
    follow() {
        if (this.resting) return;
        const { clientWidth, clientHeight } = this.canvas;
        const mostPixels = 4e6;
        // Who needs large letters has a page of few pixels, and who asks for desktops' pages one of many, shown small.
        const enoughAcross = 720;
        const { scale } = visualViewport;
        const sharpest = Math.max(2, enoughAcross / (scale * Math.min(clientWidth, clientHeight)));
        const density = Math.min(scale * Math.min(window.devicePixelRatio || 1, sharpest),
            Math.sqrt(mostPixels / (clientWidth * clientHeight)));
        const width = Math.max(1, Math.round(clientWidth * density));
        const height = Math.max(1, Math.round(clientHeight * density));
        if (this.canvas.width !== width) this.canvas.width = width;
        if (this.canvas.height !== height) this.canvas.height = height;
        const style = getComputedStyle(document.documentElement);
        const inset = side => (parseFloat(style.getPropertyValue(`--${side}`)) || 0) * density;
        this.notch = inset('top');
        this.sides = Math.max(inset('left'), inset('right'));
        const shareOfBar = 0.6; // Above it the inset is but air, and the game has its own.
        this.foot = inset('bottom') * shareOfBar;
    },

    run() {
        PageKeyboard.open();
        PageHistory.open();
        this.hearFingers(this.canvas);
        // Without this the browser zooms, selects, scrolls and opens menus between finger and board.
        for (const name of ['touchstart', 'touchmove', 'touchend', 'gesturestart', 'contextmenu'])
            this.canvas.addEventListener(name, event => event.preventDefault(), { passive: false });
        window.addEventListener('keydown', event => this.hearKey(event));
        this.canvas.addEventListener('wheel', event => this.hearWheel(event), { passive: false });

        // Some browsers leave out one of these, or send both.
        document.addEventListener('visibilitychange', () => this.setHidden(document.hidden));
        window.addEventListener('pagehide', () => this.setHidden(true));
        window.addEventListener('pageshow', () => this.setHidden(document.hidden));
        this.canvas.addEventListener('webglcontextlost', () => this.hearLoss());
        window.addEventListener('error', event => this.hearError(event.error));
        PageLoop.run();
    },

    /// Behind a notice the game stays silent, whatever the player looks at.
    setHidden(hidden) {
        if (!this.resting) _PageHidden(hidden || PageNotice.isShown);
    },

    /// As fractions of the canvas, from its top left.
    placeOf(event) {
        const box = this.canvas.getBoundingClientRect();
        return [(event.clientX - box.left) / box.width, (event.clientY - box.top) / box.height];
    },

    hearFingers(element) {
        const kinds = { pointerdown: 0, pointermove: 1, pointerup: 2, pointercancel: 3 };
        for (const [name, kind] of Object.entries(kinds)) {
            element.addEventListener(name, event => {
                const isMouse = event.pointerType === 'mouse';
                // Browsers tell the press of the first button, and the release of the last.
                if (name === 'pointerdown' && isMouse && event.button > 0) return;
                if (name === 'pointerdown') element.setPointerCapture(event.pointerId);
                _PageTouch(kind, isMouse ? -1 : event.pointerId, ...this.placeOf(event));
            });
        }
    },

    hearWheel(event) {
        event.preventDefault();
        const pixelsPerNotch = 100;
        const lines = event.deltaMode === WheelEvent.DOM_DELTA_LINE;
        _PageWheel(-event.deltaY / (lines ? 3 : pixelsPerNotch), ...this.placeOf(event));
    },

    hearKey(event) {
        const isBrowsers = event.altKey || event.ctrlKey || event.metaKey;
        if (this.resting || isBrowsers || PageKeyboard.takes(event)) return;
        const names = { Escape: 'Back', ArrowLeft: 'Left', ArrowRight: 'Right', ArrowUp: 'Up', ArrowDown: 'Down' };
        const known = ['Enter', 'Backspace', 'Delete', 'Home', 'End', 'Tab'];
        const name = names[event.key] || (known.includes(event.key) ? event.key : '');
        if (!name || (name === 'Back' && event.repeat)) return;
        event.preventDefault();
        this.press(name);
    },

    press(name) {
        _PageKey(stringToNewUTF8(name));
    },

    /// The player has quit: the game is saved and silent, its first picture stays, and a tap starts it again.
    rest() {
        this.stop();
        _PageShowSplash();
        _PageDrawStill();
        // Some browsers empty the canvas of a page that is left.
        window.addEventListener('pageshow', () => _PageDrawStill());
        PageHistory.leave();
        this.cover();
    },

    stop() {
        _PageHidden(true);
        this.resting = true;
    },

    startAnew() {
        PageDisk.whenSettled(() => PageCover.loadAnew());
    },

    /// The browser has taken the canvas away, with all that was drawn from.
    hearLoss() {
        if (this.resting) return;
        this.stop();
        this.recover(() => this.cover(PageWords.of('full')));
    },

    /// Of whatever runs in the page, and so only the program's own are surely ours.
    hearError(error) {
        if (error instanceof WebAssembly.RuntimeError || error instanceof WebAssembly.Exception) this.hearCrash();
    },

    /// A crash would leave a still picture, with music. Nothing more is asked of the game then, not even to save.
    hearCrash() {
        PageLoop.hasCrashed = true;
        if (this.resting) return;
        this.resting = true;
        PageMusic.hold();
        this.recover(() => this.cover());
    },

    /// The game has no canvas to begin with. A browser that has taken it away more than once may refuse it for minutes.
    hearRefusal() {
        const context = this.canvas.getContext('webgl2');
        if (context && context.isContextLost()) this.recover(() => PageCover.tell('full'));
        else PageCover.tell(sessionStorage.lostAt ? 'full' : 'old');
    },

    /// By a new start; but where that is needed again and again, the player must help.
    recover(askPlayer) {
        const leastMinutes = 2;
        const minutes = (Date.now() - (sessionStorage.lostAt || 0)) / 60e3;
        sessionStorage.lostAt = Date.now();
        if (minutes > leastMinutes) this.startAnew();
        else askPlayer();
    },

    /// Over the whole page; a tap starts the game again.
    cover(words) {
        const cover = document.createElement('div');
        cover.style.cssText = `position: fixed; inset: 0; padding: 0 10vw 9vh; display: flex; flex-direction: column;
            align-items: center; justify-content: end; gap: 4vh; text-align: center; color: #4b3450;
            font: bold 20px sans-serif; user-select: none; -webkit-user-select: none`;
        cover.innerHTML = `<svg viewBox="-60 -60 120 120" style="width: 30vmin">
            <circle r="52" fill="#54c46f" stroke="#4b3450" stroke-width="6"/>
            <path d="M-16 -24L26 0L-16 24Z" fill="#fff" stroke="#fff" stroke-width="8" stroke-linejoin="round"/></svg>`;
        if (words) cover.prepend(words);
        cover.addEventListener('click', () => this.startAnew());
        document.body.append(cover);
    },
};
