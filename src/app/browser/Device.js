// The device's id, which is its account's secret, also lies in a cookie of the server's, for a page that has lost all
// it had stored.
const PageDevice = {
    ask(id) {
        return fetch('/device', { method: 'POST', headers: id ? { 'Loft-Device': id } : {} });
    },

    /// Without a certain answer a new id would take the old one's place, and its account's.
    async recall() {
        for (;;) {
            const answer = await this.ask().catch(() => null);
            if (answer && answer.status < 500) return answer.ok ? answer.text() : '';
            await new Promise(then => setTimeout(then, 1000));
        }
    },

    /// At each visit, since it's kept for a year from then.
    keep(id) {
        PageDisk.whenSettled(() => this.ask(id).catch(() => {}));
    },
};
