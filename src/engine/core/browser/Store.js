// What PageDisk has to keep goes into the browser's database, in batches: each whole or not at all, and none without
// those before it. The database remembers the last one's number, and which page owns the folder: the last that began.
const PageStore = {
    /// A transaction that takes longer may have lost its database while the page slept.
    patience: 5000,
    mostTries: 3, ///< Before the player hears of it.

    owner: '',
    database: null, ///< Null while it is being repaired.
    number: 0, ///< Of the last batch.
    batches: [], ///< Those that aren't known to be stored, in their order.
    waiting: [], ///< What is to happen once all that was promised is stored.
    failures: 0, ///< In a row.
    running: new Set(), ///< Transactions.
    isHidden: false,
    isFrozen: false, ///< The player has left, and the browser keeps the page.
    departures: 0, ///< How often it was frozen.
    hasStopped: false,

    /// Takes the folder over from whichever page had it. Answers the records of its files.
    async start() {
        // A browser may load a page before anyone wants to see it, while the other one is played.
        if (document.prerendering)
            await new Promise(then => document.addEventListener('prerenderingchange', then, { once: true }));
        this.owner = crypto.getRandomValues(new Uint32Array(4)).join('-');
        this.hearPage();
        const records = await this.insist(() => this.takeOver());
        if (records) this.hearOtherPages();
        if (records && records.length > 0) this.persist().catch(() => {});
        return records || [];
    },

    /// Of a full phone, what was asked for like this goes last. Browsers hear it only over https, and some ask the player
    /// in turn. So it waits for the second visit, when there is something to keep.
    async persist() {
        const { storage } = navigator;
        if (storage && storage.persist && !await storage.persisted()) await storage.persist();
    },

    /// Without the old files the game would begin anew, and write over them. If they can't be had, it only shows why.
    async insist(work) {
        for (let failures = 0; !this.hasStopped;) {
            const { departures } = this;
            try {
                return await work();
            } catch (trouble) {
                console.warn(`The player's folder can't be read yet: ${trouble}`);
                if (departures === this.departures) ++failures; // Else we have broken it off.
                if (failures === this.mostTries) this.stop('SaveFailed', 'Ok');
                else await this.pause();
            }
        }
        return null;
    },

    async takeOver() {
        const database = await this.open();
        const { work, state, files, blocks } = this.begin(database);
        const last = await this.answer(state.get('last')) || { owner: '', number: 0 };
        for (const batch of this.readJournal(last)) {
            this.put(batch, files, blocks);
            last.number = batch.number;
        }
        state.put({ owner: this.owner, number: last.number }, 'last');
        const [records] = await Promise.all([this.answer(files.getAll()), this.answer(work)]);
        [this.database, this.number] = [database, last.number];
        this.remember('journal', null);
        this.remember('owner', this.owner);
        return records;
    },

    /// Answers the bytes of a file, or null if they are gone. It takes them in parts, since what the game saves meanwhile
    /// waits for each.
    read(file, size, blockSize) {
        const atOnce = 16;
        return this.insist(async () => {
            const count = Math.ceil(size / blockSize);
            const bytes = new Uint8Array(count * blockSize);
            const database = await this.open();
            try {
                for (let next = 0; next < count;) {
                    const part = IDBKeyRange.bound([file, next], [file, Math.min(next + atOnce, count) - 1]);
                    const found = await this.answer(this.begin(database, 'readonly').blocks.getAll(part));
                    if (found.length === 0) return null;
                    for (const block of found) bytes.set(block, next++ * blockSize);
                }
                return bytes;
            } finally {
                database.close();
            }
        });
    },

    hearPage() {
        const hide = isHidden => {
            this.isHidden = isHidden;
            this.keepJournal();
        };
        window.addEventListener('pagehide', ({ persisted }) => {
            hide(true);
            if (persisted) this.freeze();
        }, true);
        window.addEventListener('pageshow', ({ persisted }) => {
            this.isFrozen = false;
            hide(false);
            if (!persisted || !this.isOutdated()) return;
            this.hasStopped = true;
            PageCover.loadAnew();
        }, true);
        document.addEventListener('visibilitychange', () => hide(document.hidden), true);
    },

    /// At once, and not only when there is something to store.
    hearOtherPages() {
        window.addEventListener('storage', event => {
            if (event.key === 'owner' && event.newValue && event.newValue !== this.owner) this.giveWay();
        });
    },

    /// Whether the player has gone on with this folder in another page.
    isOutdated() {
        const owner = this.recall('owner');
        return owner !== null && owner !== this.owner;
    },

    /// What has begun would never end in a frozen page, and the next one would wait for it. So it is broken off, and done
    /// anew when the player comes back; but only if the journal has it, too.
    freeze() {
        if (!this.isOutdated() && this.batches.some(batch => !batch.isInJournal)) return;
        this.isFrozen = true;
        this.failures = 0;
        ++this.departures;
        for (const work of this.running) {
            try {
                work.abort();
            } catch {} // It has ended by itself, and only the page hasn't heard of it.
        }
        if (this.database) this.repair(this.database);
    },

    /// `files` has whole records, `blocks` has [file, block, bytes], `removed` and `replaceable` the numbers of files.
    add(batch) {
        batch.number = ++this.number;
        this.batches.push(batch);
        this.keepJournal();
        if (this.database) this.commit(batch);
    },

    commit(batch) {
        const database = this.database;
        try {
            const { work, state, files, blocks } = this.begin(database);
            work.oncomplete = () => {
                this.failures = 0;
                this.finish(batch.number);
            };
            work.onabort = () => this.repair(database, work.error);
            const asked = state.get('last');
            asked.onsuccess = () => {
                const { owner, number } = asked.result || {};
                if (owner !== this.owner || number !== batch.number - 1) work.abort();
            };
            state.put({ owner: this.owner, number: batch.number }, 'last');
            this.put(batch, files, blocks);
            this.watch(batch, database);
        } catch (trouble) {
            this.repair(database, trouble);
        }
    },

    put(batch, files, blocks) {
        this.remove(batch.removed, files, blocks);
        for (const record of batch.files) files.put(record);
        for (const [file, block, bytes] of batch.blocks) blocks.put(bytes, [file, block]);
    },

    remove(numbers, files, blocks) {
        for (const number of numbers) {
            files.delete(number);
            blocks.delete(this.blocksOf(number));
        }
    },

    finish(number) {
        this.batches = this.batches.filter(batch => batch.number > number);
        if (this.batches.length === 0) this.replaceJournal(null);
        this.endWaits();
    },

    endWaits() {
        while (this.waiting.length > 0 && !this.isOwing()) this.waiting.shift()();
    },

    /// Somebody wants to know for sure.
    promiseAll() {
        for (const batch of this.batches) batch.isPromised = true;
    },

    isOwing() {
        return PageDisk.isPromised || this.hasStopped ||
            this.batches.some(batch => batch.isPromised && !batch.isInJournal);
    },

    watch(batch, database) {
        setTimeout(() => {
            if (!this.batches.includes(batch)) return;
            if (document.hidden) this.watch(batch, database);
            else this.repair(database);
        }, this.patience);
    },

    /// The connection was lost, or there is no room. A new one tells what has arrived, and takes the rest.
    async repair(database, trouble) {
        if (database !== this.database || this.hasStopped) return;
        this.database = null;
        database.close();
        const isFull = trouble && trouble.name === 'QuotaExceededError';
        const dispensable = isFull ? PageDisk.makeRoom(this.batches) : [];
        while (!this.database && !this.hasStopped) {
            if (++this.failures > 1 || this.isFrozen) await this.pause();
            if (this.failures > this.mostTries) await PageNotice.show('SaveFailed', 'Ok');
            try {
                await this.reopen(dispensable);
            } catch (stillLost) {
                console.warn(`The player's folder can't be stored yet: ${stillLost}`);
            }
        }
    },

    async reopen(dispensable) {
        const database = await this.open();
        const { state, files, blocks } = this.begin(database);
        const last = await this.answer(state.get('last'));
        if (last && last.owner !== this.owner) return this.giveWay();
        this.remove(dispensable, files, blocks);
        this.database = database;
        if (last) {
            this.finish(last.number);
            if (this.batches.length === 0) this.failures = 0;
            this.batches.forEach(batch => this.commit(batch));
        } else { // Somebody has deleted what pages keep.
            state.put({ owner: this.owner, number: 0 }, 'last');
            [this.batches, this.number] = [[], 0];
            PageDisk.storeAll();
        }
    },

    /// Another page goes on with this folder. If the player wants it here, it's the other's turn to stop.
    giveWay() {
        this.stop('PlaysInOtherTab', 'PlayHere');
    },

    /// The game stands still behind a notice, whose button loads it anew.
    async stop(words, button) {
        if (this.hasStopped) return;
        this.hasStopped = true;
        await PageNotice.show(words, button);
        PageCover.loadAnew();
    },

    // A hidden page may be put to sleep before its last transaction ends. What the next page then lacks lies in the
    // journal, which the browser takes at once, but only in small. What is replaceable would be too much for it, and is
    // left out as if it had never come. What a closing page has to tell the server waits only for this.

    keepJournal() {
        if (!this.isHidden || this.batches.length === 0) return;
        const toText = (_, value) => value instanceof Uint8Array
            ? btoa(value.reduce((text, byte) => text + String.fromCharCode(byte), '')) : value;
        const batches = this.batches.map(batch => PageDisk.withoutReplaceable(batch));
        const isKept = this.replaceJournal(JSON.stringify({ owner: this.owner, batches }, toText));
        for (const batch of this.batches) batch.isInJournal = isKept;
        this.endWaits();
    },

    /// Unless it's that of a newer page, which may have nothing else of its last moment.
    replaceJournal(text) {
        return !this.isOutdated() && this.remember('journal', text);
    },

    readJournal(last) {
        try {
            const { owner, batches } = JSON.parse(this.recall('journal')) || {};
            if (owner !== last.owner) return [];
            for (const block of batches.flatMap(batch => batch.blocks)) {
                const text = atob(block[2]);
                block[2] = new Uint8Array(text.length).map((_, index) => text.charCodeAt(index));
            }
            return batches.filter(batch => batch.number > last.number);
        } catch (trouble) { // The database still has all but the last moment.
            console.error(`The journal is damaged: ${trouble}`);
            return [];
        }
    },

    /// Null forgets it. Where pages may keep nothing, or not so much, it is forgotten too, and the answer is false.
    remember(key, text) {
        try {
            localStorage.removeItem(key);
            if (text !== null) localStorage.setItem(key, text);
            return true;
        } catch {
            return false;
        }
    },

    recall(key) {
        try {
            return localStorage.getItem(key);
        } catch {
            return null;
        }
    },

    // The database.

    async open() {
        const asked = indexedDB.open('player', 1);
        asked.onupgradeneeded = () => {
            asked.result.createObjectStore('state');
            asked.result.createObjectStore('files', { keyPath: 'number' });
            asked.result.createObjectStore('blocks');
        };
        const database = await this.answer(asked);
        database.onclose = () => this.repair(database); // Not by us: perhaps all that pages keep is being deleted.
        return database;
    },

    begin(database, mode = 'readwrite') {
        const names = ['state', 'files', 'blocks'];
        const work = database.transaction(names, mode, { durability: 'strict' });
        this.running.add(work);
        for (const end of ['complete', 'abort']) work.addEventListener(end, () => this.running.delete(work));
        const [state, files, blocks] = names.map(name => work.objectStore(name));
        return { work, state, files, blocks };
    },

    /// To a request, or to a whole transaction. It may never come, if the page has slept meanwhile.
    answer(asked) {
        return new Promise((done, fail) => {
            const silence = setTimeout(fail, this.patience, 'no answer');
            asked.onsuccess = asked.oncomplete = () => {
                clearTimeout(silence);
                if (this.isFrozen) fail('the page was left'); // Nothing more may begin.
                else done(asked.result);
            };
            asked.onerror = asked.onabort = () => fail(asked.error);
        });
    },

    /// While somebody deletes what pages keep, nothing can be opened, and a hidden page may be refused what it gets once
    /// it's seen again. Not every browser tells of that.
    async pause() {
        if (this.isFrozen) return new Promise(then => window.addEventListener('pageshow', then, { once: true }));
        do await new Promise(then => setTimeout(then, 1000));
        while (document.hidden);
    },

    blocksOf(file) {
        return IDBKeyRange.bound([file, 0], [file, Infinity]);
    },
};
