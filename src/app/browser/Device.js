// The device's id, which is its account's secret, also lies in a cookie of the server's, for a page that has lost all
// it had stored.
const PageDevice = {
    ask(id) {
        return fetch('/device', { method: 'POST', headers: id ? { 'Loft-Device': id } : {} });
    },

    /// Answers the id that the server knows, or an empty text. Without a certain answer a new id would take the old one's
    /// place, and its account's. What else may come is from a proxy, or a hotel's own net; but one that always refuses the
    /// question must not shut the player out.
    async recall() {
        const mostRefusals = 10;
        const tooManyRequests = 429; // Which ends by itself.
        for (let refusals = 0; refusals < mostRefusals;) {
            try {
                const answer = await this.ask();
                const known = await answer.text();
                if (known === 'none' || (!known && this.isFormerServers(answer))) return '';
                if (/^[0-9a-f]{32}$/.test(known)) return known;
                if (answer.status >= 400 && answer.status < 500 && answer.status !== tooManyRequests) ++refusals;
            } catch {} // There is no connection.
            await new Promise(then => setTimeout(then, 1000));
        }
        return '';
    },

    /// One that runs since before this page was built has no word for "none".
    isFormerServers({ headers }) {
        return headers.get('Cache-Control') === 'no-store' && headers.get('Content-Type') === 'text/plain';
    },

    /// At each visit, since it's kept for a year from then.
    keep(id) {
        PageDisk.whenSettled(() => this.ask(id).catch(() => {}));
    },
};
