// A sheet over the page, for when the game stands still. It looks like the game's own.
const PageNotice = {
    /// Names of texts. Ends when the button is tapped.
    async show(words, button) {
        while (!calledRun) await new Promise(then => setTimeout(then, 100)); // The game has the words.
        const text = name => UTF8ToString(withStackSave(() => _PageText(stringToUTF8OnStack(name))));
        const part = (kind, style, ...inside) => {
            const element = document.createElement(kind);
            element.style.cssText = style;
            element.append(...inside);
            return element;
        };
        const answer = part('button', 'font: inherit; color: #fff; background: #58b848; border: 0; border-radius: 2em; '
            + 'padding: .6em 2em; margin-top: 1.2em; box-shadow: inset 0 -.25em #3c9a38', text(button));
        const sheet = part('div', 'max-width: 17em; padding: 2em 1.5em 1.5em; border-radius: 1.6em; background: #fff6e4; '
            + 'box-shadow: 0 .4em 0 #e3c9a0; white-space: pre-line', text(words), part('div', '', answer));
        const cover = part('div', 'position: fixed; inset: 0; display: flex; align-items: center; justify-content: center; '
            + 'background: #2e2050b8; color: #5a4632; font: 600 18px/1.4 system-ui, sans-serif; text-align: center; '
            + 'touch-action: none', sheet);
        document.body.append(cover);
        await new Promise(then => answer.onclick = then);
        cover.remove();
    },
};
