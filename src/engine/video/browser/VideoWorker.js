// The page's side of VideoWorker.cpp. A hidden element plays a film's pictures. The game plays its sound, and says how
// far the film has come.
const PageFilms = {
    next: 1,
    films: new Map(),

    open(bytes, sampleRate) {
        const element = document.createElement('video');
        const film = { element, sound: null, state: 0, seconds: 0, runs: false, isRefused: false };
        const isKnown = new Promise((then, fail) => {
            element.onloadedmetadata = then;
            element.onerror = fail;
        });
        // Safari plays only what is part of the page.
        element.style = 'position: fixed; width: 1px; height: 1px; opacity: 0; pointer-events: none';
        element.muted = element.playsInline = true;
        element.preload = 'auto';
        element.src = URL.createObjectURL(new Blob([bytes], { type: 'video/mp4' }));
        document.body.append(element);
        element.load();

        const decoder = new OfflineAudioContext(1, 1, sampleRate);
        const sound = decoder.decodeAudioData(bytes.buffer).then(decoded => film.sound = decoded, () => {});
        Promise.all([isKnown, sound]).then(() => film.state = 1, () => film.state = 2);
        this.films.set(this.next, film);
        return this.next++;
    },

    /// In one channel. What the film has beyond its sound stays silent.
    takeSound(number, to) {
        const film = this.films.get(number);
        const { numberOfChannels, length } = film.sound;
        const channels = Array.from({ length: numberOfChannels }, (_, channel) => film.sound.getChannelData(channel));
        for (let i = 0; i < Math.min(length, to.length); ++i) {
            const sum = channels.reduce((sum, samples) => sum + samples[i], 0);
            to[i] = 32767 * Math.max(-1, Math.min(1, sum / numberOfChannels));
        }
        film.sound = null;
    },

    goOn(number, seconds) {
        const film = this.films.get(number);
        const { element } = film;
        film.runs = seconds !== film.seconds;
        film.seconds = seconds;

        film.picture = Math.round(element.currentTime * 30); // Films have so many a second.
        const isDue = !element.seeking && element.readyState >= element.HAVE_CURRENT_DATA && film.picture !== film.shown;
        if (!isDue) this.follow(film);
        return isDue;
    },

    upload(number) {
        const film = this.films.get(number);
        // Not `texSubImage2D`, which some browsers lead through main memory.
        GLctx.texImage2D(GLctx.TEXTURE_2D, 0, GLctx.RGBA, GLctx.RGBA, GLctx.UNSIGNED_BYTE, film.element);
        film.shown = film.picture;
        this.follow(film); // Only now, since seeking may take the picture away.
    },

    /// Brings the pictures to where the game is.
    follow(film) {
        const { element, seconds, runs } = film;
        if (element.seeking) return;
        const lag = seconds - element.currentTime;
        const plays = runs && !film.isRefused;
        if (!plays) element.pause();
        else if (element.paused) {
            // A phone that saves power may refuse. Then each picture is sought.
            element.play().catch(problem => film.isRefused = problem.name === 'NotAllowedError');
        }
        if (Math.abs(lag) > (plays ? 1 : 0.03)) element.currentTime = seconds;
        else if (plays) element.playbackRate = 1 + lag; // Nobody hears it.
    },

    close(number) {
        const { element } = this.films.get(number);
        this.films.delete(number);
        element.onerror = null;
        URL.revokeObjectURL(element.src);
        element.removeAttribute('src');
        element.load();
        element.remove();
    },
};
