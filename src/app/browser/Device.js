// The device's id, which is its account's secret, also lies in a cookie of the server's, for a page that has lost all
// it had stored.
const PageDevice = {
    /// Answers the id that the server knows, or an empty text. What else may come is from a proxy, or a hotel's own net.
    async ask(id) {
        const answer = await fetch('/device', { method: 'POST', headers: id ? { 'Loft-Device': id } : {} });
        const known = await answer.text();
        if (answer.status >= 500 || !/^([0-9a-f]{32})?$/.test(known)) throw new Error(`no server: ${answer.status}`);
        return known;
    },

    /// Without a certain answer a new id would take the old one's place, and its account's.
    async recall() {
        for (;;) {
            try {
                return await this.ask();
            } catch {
                await new Promise(then => setTimeout(then, 1000));
            }
        }
    },

    /// At each visit, since it's kept for a year from then.
    keep(id) {
        PageDisk.whenSettled(() => this.ask(id).catch(() => {}));
    },
};
