// A word to the player while the game stands still. It looks like one of the game's own dialogs.
const PageNotice = {
    style: `
        .notice { position: fixed; inset: 0; display: flex; align-items: center; justify-content: center;
            background: #2e2050b8; color: #4b3450; font: 5vmin/1.35 Description, system-ui, sans-serif; text-align: center;
            touch-action: none; user-select: none; -webkit-user-select: none; }
        .notice > div { position: relative; box-sizing: border-box; width: 82vmin; padding: 15vmin 4vmin 5vmin;
            white-space: pre-line; text-wrap: balance; background: #fff6e8; border: 1.6vmin solid #f0c896;
            border-radius: 6vmin; box-shadow: 0 0 0 .6vmin #4b3450, 0 1.6vmin 0 .6vmin #4b345060; }
        .notice h1 { position: absolute; top: -5vmin; left: 12%; right: 12%; margin: 0;
            font: 6vmin/11vmin Title, system-ui; color: #fff; text-shadow: 0 .4vmin 0 #5b2f9c;
            background: linear-gradient(#b27cf0, #8c50dc);
            border-radius: 2vmin; box-shadow: 0 0 0 .6vmin #4b3450; }
        .notice button { display: block; margin: 6vmin auto 0; padding: 0 8vmin; font: 5.5vmin/12vmin Title, system-ui;
            color: #fff; text-shadow: 0 .4vmin 0 #1c6b4b; background: #4ecb6c; border: 0; border-radius: 4vmin;
            box-shadow: 0 0 0 .6vmin #1f5140, inset 0 -1.4vmin 0 #2da35c; }`,

    isShown: false,

    /// Takes names of texts, and ends when the button is tapped.
    async show(words, button) {
        while (!calledRun) await new Promise(then => setTimeout(then, 100)); // The game has words and font.
        this.isShown = true;
        PageWindow.setHidden(true);
        const text = name => UTF8ToString(_PageText(stringToNewUTF8(name)));
        const add = (parent, kind, inside) => {
            const element = parent.appendChild(document.createElement(kind));
            element.textContent = inside;
            return element;
        };
        const notice = add(document.body, 'div', '');
        notice.className = 'notice';
        add(notice, 'style', this.style);
        const sheet = add(notice, 'div', text(words));
        add(sheet, 'h1', text('Notice'));
        const answer = add(sheet, 'button', text(button));
        _PageFonts();
        await new Promise(then => answer.onclick = then);
        notice.remove();
        this.isShown = false;
        PageWindow.setHidden(document.hidden);
    },
};
