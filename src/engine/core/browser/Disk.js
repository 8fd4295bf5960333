// The player's folder. Its files lie in memory, where the game reads and writes them as on any disk, and what has
// changed goes on to PageStore. As on any disk only what was synced is promised, and `whenSettled` waits for that.
//
// Each file and folder has a number and a record that names its folder, and a file's bytes lie in blocks. So a long
// file can grow, and a folder can be renamed, without being stored anew.
const PageDisk = {
    blockSize: 64 << 10,
    /// What wasn't synced is stored after so many milliseconds, and the next part of a download after so many.
    patience: 1000,
    pause: 16,

    changed: new Map(), ///< Files and folders, each with the numbers of its changed blocks.
    removed: new Set(), ///< Numbers.
    isPromised: false, ///< Some of that was synced.
    isQueued: false,
    timer: 0,
    nextNumber: 1,

    root: null,
    /// In the root: what the game can load again, so that it gives way when there is no room for the rest.
    replaceable: [],
    isFull: false,

    areDownloadsBack: false,

    /// Brings back the folder as the last page left it. False if there was nothing. What is replaceable comes later, when
    /// the title is shown.
    async start(path, replaceable) {
        this.replaceable = replaceable;
        FS.mkdir(path);
        FS.mount({ mount: mount => this.root = this.watched(MEMFS.mount(mount), 0) }, {}, path);
        const inFolder = new Map([[0, []]]);
        for (const record of await PageStore.start()) {
            if (!inFolder.has(record.folder)) inFolder.set(record.folder, []);
            inFolder.get(record.folder).push(record);
            this.nextNumber = Math.max(this.nextNumber, record.number + 1);
        }
        const isDownload = ({ name }) => replaceable.includes(name);
        const all = inFolder.get(0);
        await this.fill(this.root, all.filter(record => !isDownload(record)), inFolder);
        this.fill(this.root, all.filter(isDownload), inFolder).then(() => { this.areDownloadsBack = true; });
        return all.length > 0;
    },

    /// A file is there once it's whole.
    async fill(folder, records, inFolder) {
        for (const { number, name, mode, time, size } of records) {
            const contents = FS.isFile(mode) ? await PageStore.read(number, size, this.blockSize) : {};
            if (!contents) continue;
            const node = this.watched(MEMFS.node_ops.mknod(folder, name, mode, 0), number);
            Object.assign(node, { timestamp: time, isStored: true });
            if (FS.isFile(mode)) Object.assign(node, { contents, usedBytes: size });
            else await this.fill(node, inFolder.get(number) || [], inFolder);
        }
    },

    /// From now on we hear of what is done to it.
    watched(node, number) {
        const calls = this.calls || (this.calls = this.makeCalls());
        [node.node_ops, node.stream_ops] = FS.isDir(node.mode) ? calls.ofFolders : calls.ofFiles;
        node.number = number;
        return node;
    },

    makeCalls() {
        const { node_ops: nodes, stream_ops: streams, ops_table: { dir, file } } = MEMFS;
        const fsync = ({ node }) => this.isReplaceable(node) ? this.trim(node) : this.promise();
        const setattr = (node, attributes) => {
            const before = node.usedBytes;
            nodes.setattr(node, attributes);
            if (node.usedBytes > before) this.note(node, before, node.usedBytes);
            else this.note(node);
        };
        const remove = name => (folder, child) => {
            const node = folder.contents[child];
            nodes[name](folder, child);
            this.forget(node);
        };
        const mknod = (folder, name, mode, device) => {
            const node = this.watched(nodes.mknod(folder, name, mode, device), this.nextNumber++);
            this.note(node);
            return node;
        };
        const rename = (node, folder, name) => {
            const replaced = folder.contents[name];
            nodes.rename(node, folder, name);
            node.parent = folder;
            this.note(node);
            if (!replaced) return;
            FS.hashRemoveNode(replaced); // Or it would be found again when the new one is gone.
            this.forget(replaced);
        };
        const write = (stream, bytes, offset, length, position, isOurs) => {
            const before = stream.node.usedBytes;
            const written = streams.write(stream, bytes, offset, length, position, isOurs);
            this.note(stream.node, Math.min(before, position), position + written);
            return written;
        };
        const [unlink, rmdir] = [remove('unlink'), remove('rmdir')];
        return {
            ofFolders: [{ ...dir.node, setattr, mknod, rename, unlink, rmdir }, { ...dir.stream, fsync }],
            ofFiles: [{ ...file.node, setattr }, { ...file.stream, write, fsync }],
        };
    },

    /// A change to its record, and to this range of its bytes.
    note(node, from = 0, to = 0) {
        if (node.isRemoved || node === this.root) return;
        if (!this.changed.has(node)) this.changed.set(node, new Set());
        for (let block = Math.floor(from / this.blockSize); block * this.blockSize < to; ++block)
            this.changed.get(node).add(block);
        this.storeLater();
    },

    forget(node) {
        node.isRemoved = true;
        this.changed.delete(node);
        if (node.isStored) this.removed.add(node.number);
        this.storeLater();
    },

    storeLater() {
        if (!this.timer) this.timer = setTimeout(() => this.store(), this.patience);
    },

    promise() {
        PageStore.promiseAll();
        if (this.changed.size + this.removed.size > 0) {
            this.isPromised = true;
            this.storeNext();
        }
        return 0;
    },

    /// A long file has grown in large steps, and is whole now. One that came in a single piece fits already.
    trim(file) {
        if (file.usedBytes > 0 && file.contents.length > file.usedBytes)
            file.contents = file.contents.slice(0, file.usedBytes);
        return 0;
    },

    /// As soon as the game has ended its turn, or whatever else it does now, so that this is stored as one.
    storeNext() {
        if (this.isQueued) return;
        this.isQueued = true;
        queueMicrotask(() => this.store());
    },

    /// What is replaceable goes in small parts, one at a time, so that no picture is late and a save waits for one part at
    /// most.
    store() {
        clearTimeout(this.timer);
        const batch = { files: [], blocks: [], removed: [...this.removed], isPromised: this.isPromised,
            replaceable: new Set() };
        // A hidden page shows no pictures, and may come here only once a second.
        let room = this.isFull || PageStore.batches.length > 0 ? 0 : document.hidden ? 16 : 2;
        for (const [node, changedBlocks] of this.changed) {
            let blocks = [...changedBlocks];
            if (this.isReplaceable(node)) {
                if (room === 0) continue;
                blocks = blocks.slice(0, room);
                room -= blocks.length;
                batch.replaceable.add(node.number);
            }
            this.move(node, blocks, batch);
        }
        const hasRest = this.changed.size > 0 && !this.isFull;
        Object.assign(this, { removed: new Set(), isPromised: false, isQueued: false,
            timer: hasRest ? setTimeout(() => this.store(), this.pause) : 0 });
        if (batch.files.length + batch.removed.length > 0) PageStore.add(batch);
        else PageStore.endWaits(); // What was synced may be gone again.
    },

    /// From what has changed into the batch. Until its last block a file counts as empty, since the page may end before.
    move(node, blocks, batch) {
        const left = this.changed.get(node);
        for (const block of blocks) left.delete(block);
        if (left.size === 0) this.changed.delete(node);
        const size = node.usedBytes || 0;
        batch.files.push({ number: node.number, folder: node.parent.number, name: node.name, mode: node.mode,
            time: node.timestamp, size: left.size === 0 ? size : 0 });
        for (const block of blocks) {
            const from = block * this.blockSize;
            const to = Math.min(from + this.blockSize, size);
            // The game's own bytes have signs, which the journal couldn't write.
            if (from < to) batch.blocks.push([node.number, block, new Uint8Array(node.contents.subarray(from, to))]);
        }
        node.isStored = true;
    },

    /// Calls `then` when all that was promised is stored: at once, if nothing is owed.
    whenSettled(then) {
        if (PageStore.isOwing()) PageStore.waiting.push(then);
        else then();
    },

    storeAll(folder = this.root) {
        for (const node of Object.values(folder.contents)) {
            this.note(node, 0, node.usedBytes || 0);
            if (FS.isDir(node.mode)) this.storeAll(node);
        }
        this.promise();
    },

    isReplaceable(node) {
        while (node.parent !== this.root) node = node.parent;
        return this.replaceable.includes(node.name);
    },

    /// Takes the replaceable ones out of what is on the way to the database, and answers which must go there.
    makeRoom(batches) {
        this.isFull = true;
        const gone = new Set();
        const give = node => {
            gone.add(node.number);
            if (FS.isDir(node.mode)) Object.values(node.contents).forEach(give);
        };
        Object.values(this.root.contents).filter(node => this.isReplaceable(node)).forEach(give);
        for (const batch of batches) Object.assign(batch, this.withoutReplaceable(batch));
        return gone;
    },

    withoutReplaceable(batch) {
        const stays = number => !batch.replaceable.has(number);
        return { ...batch, files: batch.files.filter(file => stays(file.number)),
            blocks: batch.blocks.filter(([file]) => stays(file)) };
    },
};
