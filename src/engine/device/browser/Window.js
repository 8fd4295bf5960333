// The page's side of Window.cpp: the canvas, fingers and keys.
const PageWindow = {
    canvas: null,

    open() {
        this.canvas = document.getElementById('game');
        this.follow();
        return stringToNewUTF8('#game');
    },

    /// Keeps the canvas as sharp as the screen, up to two pixels for each of the page's.
    follow() {
        const density = Math.min(window.devicePixelRatio || 1, 2);
        const box = this.canvas.getBoundingClientRect();
        const width = Math.max(1, Math.round(box.width * density));
        const height = Math.max(1, Math.round(box.height * density));
        if (this.canvas.width !== width) this.canvas.width = width;
        if (this.canvas.height !== height) this.canvas.height = height;
    },

    run() {
        this.hearFingers();
        window.addEventListener('keydown', event => this.hearKey(event));
        document.addEventListener('visibilitychange', () => _PageHidden(document.hidden));
        PageLoop.run();
    },

    hearFingers() {
        const kinds = { pointerdown: 0, pointermove: 1, pointerup: 2, pointercancel: 3 };
        for (const [name, kind] of Object.entries(kinds)) {
            this.canvas.addEventListener(name, event => {
                if (name === 'pointerdown') this.canvas.setPointerCapture(event.pointerId);
                const box = this.canvas.getBoundingClientRect();
                const isMouse = event.pointerType === 'mouse';
                _PageTouch(kind, isMouse ? -1 : event.pointerId, (event.clientX - box.left) / box.width,
                    (event.clientY - box.top) / box.height);
            });
        }
        // Without this the browser zooms, selects, scrolls and opens menus between finger and board.
        for (const name of ['touchstart', 'touchmove', 'touchend', 'gesturestart', 'contextmenu'])
            this.canvas.addEventListener(name, event => event.preventDefault(), { passive: false });
    },

    hearKey(event) {
        const names = { Escape: 'Back', ArrowLeft: 'Left', ArrowRight: 'Right', ArrowUp: 'Up', ArrowDown: 'Down' };
        const known = ['Enter', 'Backspace', 'Delete', 'Home', 'End', 'Tab'];
        const name = names[event.key] || (known.includes(event.key) ? event.key : '');
        if (!name) return;
        event.preventDefault();
        const text = stringToNewUTF8(name);
        _PageKey(text);
        _free(text);
    },
};
