// The page's side of Speaker.cpp. The browser mixes, beside the game. What sounds is also kept here, by the clock, so
// that it goes on where it belongs once the browser lets sound begin, or gives it back after a call.
const PageSpeaker = {
    rate: 44100,
    context: null, // From the first tap on.
    isLost: false, // The context has fallen silent for good.
    isWatched: false,
    effects: null,
    clips: new Map(),
    voices: new Map(),

    open() {
        // Only within these do browsers let sound begin.
        for (const name of ['touchend', 'pointerup', 'keydown']) window.addEventListener(name, () => this.wake(), true);
        document.addEventListener('visibilitychange', () => this.followPage());
        window.addEventListener('pageshow', () => this.followPage());
    },

    sounds() {
        return this.context !== null && this.context.state === 'running';
    },

    wake() {
        if (!this.context || this.isLost) {
            if (this.context) this.context.close();
            // Beside the player's own music, and silenced by the phone's switch.
            if (navigator.audioSession) navigator.audioSession.type = 'ambient';
            this.connect(new AudioContext({ sampleRate: this.rate }));
            this.isLost = false;
        }
        this.resume();
    },

    followPage() {
        if (!this.context) return;
        if (document.hidden) this.context.suspend().catch(() => {});
        else this.resume();
    },

    resume() {
        if (this.context.state !== 'running') this.context.resume().catch(() => {});
        this.watch();
    },

    /// After a call or another app, a context may say that it runs while its clock stands still. So does one that is about
    /// to begin, which takes over a second with some headphones.
    async watch() {
        if (this.isWatched) return;
        this.isWatched = true;
        const { context } = this;
        const runs = async () => {
            const time = context.currentTime;
            for (let looks = 0; looks < 6; ++looks) {
                await new Promise(then => setTimeout(then, 500));
                if (document.hidden || context.currentTime > time) return true;
            }
            return false;
        };
        if (!await runs()) {
            context.suspend().then(() => context.resume()).catch(() => {});
            this.isLost = !await runs(); // The next tap brings another.
        }
        this.isWatched = false;
    },

    /// All that sounds from now on goes through this context.
    connect(context) {
        PageMusic.stop();
        for (const voice of this.voices.values()) voice.source = null;
        this.context = context;

        // Many sounds at once add up to more than a speaker can give. They are turned down together, as `VoiceMixer`
        // does it: above 0.8, and let go within 0.15 s. Browsers make up for that by some loudness, which we take back.
        const limiter = new DynamicsCompressorNode(context, { threshold: -2, knee: 0, ratio: 20, attack: 0, release: 0.15 });
        const output = new GainNode(context, { gain: 10 ** (-2 * 0.95 * 0.6 / 20) });
        this.effects = new GainNode(context);
        this.effects.connect(limiter).connect(output).connect(context.destination);
        PageMusic.output = new GainNode(context, { gain: PageMusic.gain });
        PageMusic.output.connect(limiter);

        context.onstatechange = () => this.followContext();
        this.followContext();
    },

    followContext() {
        for (const voice of this.voices.values()) {
            if (this.sounds()) this.sound(voice);
            else this.silence(voice);
        }
        if (this.sounds()) PageMusic.play();
        else PageMusic.stop();
        this.watch(); // A call may leave the page in sight.
    },

    /// Without a jump, which would click.
    glide(gain, goal) {
        gain.setTargetAtTime(goal, this.context.currentTime, 0.003);
    },

    add(number, samples, rate) {
        const clip = new AudioBuffer({ length: samples.length, sampleRate: rate });
        const channel = clip.getChannelData(0);
        for (let i = 0; i < samples.length; ++i) channel[i] = samples[i] / 32768;
        this.clips.set(number, clip);
    },

    start(id, clip, from, volume, pitch, loop) {
        for (const [other, voice] of this.voices) if (this.position(voice) < 0) this.voices.delete(other);
        const voice = { clip: this.clips.get(clip), from, volume, pitch, loop, since: performance.now(), source: null };
        this.voices.set(id, voice);
        if (this.sounds()) this.sound(voice);
    },

    change(id, volume, pitch, loop) {
        const voice = this.voices.get(id);
        const position = voice ? this.position(voice) : -1;
        if (position < 0) return;
        Object.assign(voice, { from: position, since: performance.now(), volume, pitch, loop });
        if (!voice.source) return;
        this.glide(voice.output.gain, volume);
        voice.source.playbackRate.value = pitch;
        voice.source.loop = loop;
    },

    stop(id) {
        const voice = this.voices.get(id);
        if (voice) this.silence(voice);
        this.voices.delete(id);
    },

    /// Seconds into its clip, or -1 once it has ended.
    position(voice) {
        const position = voice.from + (performance.now() - voice.since) / 1000 * voice.pitch;
        const { duration } = voice.clip;
        if (voice.loop) return position % duration;
        return position < duration ? position : -1;
    },

    sound(voice) {
        const position = this.position(voice);
        if (voice.source || position < 0) return;
        // A clip begins softly by itself, and its attack must stay crisp; from its middle it would click.
        const isFresh = position < 0.01;
        const { context } = this;
        voice.output = new GainNode(context, { gain: isFresh ? voice.volume : 0 });
        if (!isFresh) this.glide(voice.output.gain, voice.volume);
        voice.source = new AudioBufferSourceNode(context,
            { buffer: voice.clip, playbackRate: voice.pitch, loop: voice.loop });
        voice.source.connect(voice.output).connect(this.effects);
        voice.source.start(0, isFresh ? 0 : position);
    },

    silence(voice) {
        if (!voice.source) return;
        this.glide(voice.output.gain, 0);
        voice.source.stop(this.context.currentTime + 0.03);
        voice.source = null;
    },
};

// The game decodes the music, in parts and a little ahead. Each begins on the sample on which the last one ends.
const PageMusic = {
    ahead: 3, // Seconds: while something loads, the game may not answer for a while.
    output: null,
    gain: 0,
    runs: false,
    parts: [], // What sounds or waits to sound.
    end: 0,    // Of the last part that was handed to the browser, by the context's clock.

    load() {
        this.hold();
        this.parts = [];
    },

    run() {
        this.runs = true;
        if (PageSpeaker.sounds()) this.play();
    },

    hold() {
        this.runs = false;
        this.stop();
    },

    setGain(gain) {
        if (gain === this.gain) return;
        this.gain = gain;
        if (this.output) PageSpeaker.glide(this.output.gain, gain);
    },

    play() {
        if (!this.runs || this.parts.some(part => part.source)) return;
        this.end = 0;
        for (const part of this.parts) this.hand(part);
        this.fill();
    },

    /// The first part goes on later where it was.
    stop() {
        const { context } = PageSpeaker;
        const now = context ? context.currentTime : 0;
        for (const part of this.parts) {
            if (!part.source) continue;
            part.source.onended = null;
            part.source.stop(now + 0.03);
            part.source = null;
            part.from += Math.max(0, now - part.start);
        }
        this.parts = this.parts.filter(part => part.from < part.buffer.duration);
    },

    fill() {
        const { context } = PageSpeaker;
        // Two for each that ends: the stock grows without holding up the game.
        for (let i = 0; i < 2 && this.end < context.currentTime + this.ahead; ++i) {
            const part = { buffer: this.decode(), from: 0 };
            this.parts.push(part);
            this.hand(part);
        }
    },

    decode() {
        const length = 8192;
        const samples = _PageDecodeMusic(length) / 4;
        const buffer = new AudioBuffer({ length, sampleRate: PageSpeaker.rate, numberOfChannels: 2 });
        for (const channel of [0, 1]) {
            const first = samples + channel * length;
            buffer.copyToChannel(HEAPF32.subarray(first, first + length), channel);
        }
        return buffer;
    },

    hand(part) {
        const { context } = PageSpeaker;
        const whole = seconds => Math.round(seconds * context.sampleRate) / context.sampleRate;
        if (this.end < context.currentTime) this.end = context.currentTime + 0.02;
        part.start = whole(this.end);
        part.from = whole(part.from);
        part.source = new AudioBufferSourceNode(context, { buffer: part.buffer });
        part.source.connect(this.output);
        part.source.start(part.start, part.from);
        this.end = part.start + part.buffer.duration - part.from;
        part.source.onended = () => {
            this.parts.shift();
            this.fill();
        };
    },
};
