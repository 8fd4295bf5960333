// The page's side of Transport.cpp: requests and sockets, by number. What the game has saved before it asks for something
// is stored before that goes out.
const PageNet = {
    next: 1,
    requests: new Map(),
    filesReceived: 0,
    sockets: new Map(),

    fetch(url, method, body, headers, isFile) {
        const number = this.next++;
        const abort = new AbortController();
        const options = { method, headers, signal: abort.signal, body: method === 'POST' ? body : null };
        const request = { url, options, abort, isFile, received: 0, chunks: [], status: 0, state: 'waiting' };
        this.requests.set(number, request);
        if (isFile) this.sendFiles();
        else this.read(request);
        return number;
    },

    /// They go out in their order, and few at a time, so that the first ones are soon whole. The others follow also while
    /// the page is hidden and the game stands still.
    sendFiles() {
        const mostAtOnce = 6;
        const files = [...this.requests.values()].filter(request => request.isFile);
        const running = files.filter(file => file.state === 'running').length;
        const waiting = files.filter(file => file.state === 'waiting');
        for (const file of waiting.slice(0, mostAtOnce - running)) this.read(file);
    },

    async read(request) {
        const { url, options } = request;
        request.state = 'running';
        try {
            await new Promise(then => PageDisk.whenSettled(then));
            // What the browser has kept may be old, or a hotel's login page.
            const answer = await fetch(url, { ...options, cache: 'no-store' });
            request.status = answer.status;
            const reader = answer.body && answer.body.getReader();
            for (let part; reader && !(part = await reader.read()).done;) {
                request.received += part.value.length;
                if (request.isFile) this.filesReceived += part.value.length;
                request.chunks.push(part.value);
            }
            request.state = 'done';
        } catch {
            request.state = 'failed';
        }
        this.sendFiles();
    },

    connect(url) {
        const number = this.next++;
        const events = [];
        const socket = new WebSocket(url);
        socket.onopen = () => events.push(['opened', '']);
        socket.onmessage = message => typeof message.data === 'string' && events.push(['text', message.data]);
        socket.onclose = event => events.push(['closed', event.reason || 'the connection broke']);
        this.sockets.set(number, { socket, events });
        return number;
    },

    send(number, frame) {
        const { socket } = this.sockets.get(number);
        PageDisk.whenSettled(() => socket.readyState === WebSocket.OPEN && socket.send(frame));
    },

    close(number) {
        const { socket } = this.sockets.get(number);
        socket.onopen = socket.onmessage = socket.onclose = null;
        socket.close();
        this.sockets.delete(number);
    },
};
