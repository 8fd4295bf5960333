// The page's side of Transport.cpp: requests and sockets, by number. What the game has saved before it asks for something
// is stored before that goes out.
const PageNet = {
    next: 1,
    requests: new Map(),
    sockets: new Map(),

    fetch(url, method, body, headers) {
        const number = this.next++;
        const request = { abort: new AbortController(), received: 0, chunks: [], status: 0, state: 'running' };
        this.requests.set(number, request);
        this.read(request, url, { method, headers, signal: request.abort.signal, body: method === 'POST' ? body : null });
        return number;
    },

    async read(request, url, options) {
        try {
            await new Promise(then => PageDisk.whenSettled(then));
            // What the browser has kept may be old, or a hotel's login page.
            const answer = await fetch(url, { ...options, cache: 'no-store' });
            request.status = answer.status;
            const reader = answer.body && answer.body.getReader();
            for (let part; reader && !(part = await reader.read()).done;) {
                request.received += part.value.length;
                request.chunks.push(part.value);
            }
            request.state = 'done';
        } catch {
            request.state = 'failed';
        }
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
