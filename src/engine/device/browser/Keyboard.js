// Phones open their keyboard only for a field of the page, and some only within the tap itself. So an unseen field lies
// over the drawn one, and holds the same line.
const PageKeyboard = {
    field: null,
    caret: 0,
    isComposing: false,
    composition: '',
    graceEnds: 0, // Until then the game may not have heard yet of the tap that opened the keyboard.
    pointingEnds: 0,

    open() {
        const field = document.createElement('input');
        Object.assign(field, { type: 'text', autocomplete: 'off', autocapitalize: 'off', spellcheck: false });
        field.setAttribute('autocorrect', 'off');
        // Phones zoom in on smaller letters.
        field.style.cssText = `position: fixed; left: 0; top: 0; width: 1em; height: 2em; margin: 0; padding: 0;
            border: 0; outline: none; font-size: 16px; background: none; color: transparent; caret-color: transparent;
            touch-action: none; pointer-events: none`;
        document.body.append(field);
        this.field = field;
        PageWindow.hearFingers(field);
        PageWindow.canvas.style.transition = 'transform 0.2s';
        this.hearTaps(PageWindow.canvas);

        field.addEventListener('pointerdown', () => { this.pointingEnds = performance.now() + 500; });
        for (const element of [field, PageWindow.canvas])
            element.addEventListener('touchstart', () => this.endComposition());
        field.addEventListener('compositionstart', () => {
            this.isComposing = true;
            field.style.opacity = 0; // Browsers mark the letters, even those that nobody sees.
        });
        field.addEventListener('compositionupdate', event => { this.composition = event.data; });
        field.addEventListener('compositionend', () => this.hearEndOfComposition());
        field.addEventListener('input', () => this.tell());
        document.addEventListener('selectionchange', () => this.hearCaret());
        // By a key of the phone's keyboard. Another window may have taken the keys too, and gives them back.
        field.addEventListener('blur', () => document.hasFocus() && _PageKeyboardClosed());
    },

    hearTaps(canvas) {
        // Also where one types already: the player may have put the phone's keyboard away.
        const end = place => {
            if (!_PageWantsKeyboard(...PageWindow.placeOf(place))) return;
            this.field.style.left = `${place.clientX}px`;
            this.field.style.top = `${place.clientY}px`;
            this.graceEnds = performance.now() + 500;
            this.field.focus({ preventScroll: true });
        };
        canvas.addEventListener('touchend', event => end(event.changedTouches[0]));
        canvas.addEventListener('mouseup', end); // A tablet may have a mouse, too.
    },

    hasKeys() {
        return document.activeElement === this.field;
    },

    /// Whether a key is the field's own matter.
    takes(event) {
        if (!this.hasKeys()) return false;
        // In some browsers the Enter that ends a composition comes after it, and only this number tells.
        const isForInputMethod = event.isComposing || event.keyCode === 229;
        return isForInputMethod || !['Enter', 'Escape', 'ArrowUp', 'ArrowDown', 'Tab'].includes(event.key);
    },

    /// Always the whole line, since phones also correct what was typed before.
    tell() {
        const { value, selectionEnd } = this.field;
        let composition = this.isComposing ? this.composition : '';
        // Phones put together words of any alphabet. Their letters count as typed, unless they may yet become others.
        const canChange = /[\p{sc=Hang}\p{sc=Hira}\p{sc=Kana}\p{sc=Bopo}\p{sc=Han}]/u;
        if (!canChange.test(composition) || !value.slice(0, selectionEnd).endsWith(composition)) composition = '';
        this.caret = selectionEnd - composition.length;
        const before = value.slice(0, this.caret);
        const line = stringToNewUTF8(before + value.slice(selectionEnd));
        _PageLine(line, lengthBytesUTF8(before), stringToNewUTF8(composition));
    },

    /// The next letter then stands where a finger points, and doesn't join the word that was being put together.
    endComposition() {
        // iPhones put together only what is chosen from a list, and their keyboards would go on with that.
        if (!this.isComposing || window.GestureEvent) return;
        const { value } = this.field;
        this.field.value = '';
        this.field.value = value;
        this.hearEndOfComposition(); // Not every browser tells.
    },

    hearEndOfComposition() {
        this.isComposing = false;
        this.field.style.opacity = 1;
        this.tell();
    },

    hearCaret() {
        if (!this.hasKeys() || this.isComposing || this.field.selectionEnd === this.caret) return;
        // A finger points at the drawn letters, not at the field's, and the game knows where those are.
        if (performance.now() < this.pointingEnds) this.field.setSelectionRange(this.caret, this.caret);
        else this.tell();
    },

    /// After each tick in which one types. The place is in fractions of the canvas.
    follow(place, line, caret) {
        if (!this.hasKeys()) {
            // Only phones wait for a tap.
            if (matchMedia('(pointer: fine)').matches) this.field.focus({ preventScroll: true });
            return;
        }
        const { clientWidth, clientHeight } = PageWindow.canvas;
        const margin = 12;
        const seen = visualViewport.offsetTop + visualViewport.height;
        const lift = Math.max(0, place.bottom * clientHeight + margin - seen);
        this.lift(lift);
        Object.assign(this.field.style, {
            left: `${place.left * clientWidth}px`,
            top: `${place.top * clientHeight - lift}px`,
            width: `${(place.right - place.left) * clientWidth}px`,
            height: `${(place.bottom - place.top) * clientHeight}px`,
            pointerEvents: 'auto',
        });
        // Whatever is rewritten meanwhile, an input method loses.
        if (this.isComposing) return;
        this.caret = caret;
        if (this.field.value !== line) this.field.value = line;
        if (this.field.selectionEnd !== caret) this.field.setSelectionRange(caret, caret);
    },

    /// After each tick in which one doesn't.
    end() {
        // A key of the phone's keyboard may have closed it already.
        const isOpen = this.hasKeys() || this.field.style.pointerEvents === 'auto';
        if (!isOpen || performance.now() < this.graceEnds) return;
        this.field.blur();
        this.field.style.pointerEvents = 'none';
        this.lift(0);
        window.scrollTo(0, 0); // Some phones have moved the page by themselves.
    },

    /// Moves the picture up, so that the phone's keyboard doesn't cover the line.
    lift(pixels) {
        PageWindow.canvas.style.transform = pixels ? `translateY(${-pixels}px)` : '';
    },
};
