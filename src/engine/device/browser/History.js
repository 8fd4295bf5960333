// The browser's "back" is the game's back key. Each press takes the page one step back in its own history.
const PageHistory = {
    depth: 0, // Of the step on which the page stands.

    open() {
        this.depth = this.depthNow();
        window.addEventListener('pointerup', () => this.deepen());
        window.addEventListener('popstate', () => {
            const depth = this.depthNow();
            if (depth < this.depth && !PageWindow.resting) PageWindow.press('Back');
            this.depth = depth;
        });
    },

    depthNow() {
        return (history.state && history.state.depth) || 0;
    },

    /// Browsers skip steps that were made without a tap, so each tap makes enough for many presses in a row.
    deepen() {
        const deepest = 10;
        while (this.depth < deepest && !PageWindow.resting) history.pushState({ depth: ++this.depth }, '');
    },

    /// The next "back" leaves the page.
    leave() {
        if (this.depth > 0) history.go(-this.depth);
    },
};
