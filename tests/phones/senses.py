"""Sound, films and links, in the page of the server that LOFT_ADDRESS names."""
import math
import time

from phone import ADDRESS, Phone


def open_game():
    phone = Phone(ADDRESS, density=1)
    phone.driver.set_script_timeout(60)
    phone.wait(lambda: phone.tell('window.Module && Module.calledRun'), 60)
    return phone


def answer(phone, script):
    """What the body of an async function returns."""
    return phone.driver.execute_async_script(
        f'const then = arguments[0]; (async () => {{ {script} }})().then(then, problem => then(String(problem)))')


def hide(phone, hidden):
    phone.driver.execute_script('''
        Object.defineProperty(document, 'hidden', { configurable: true, get: () => arguments[0] });
        document.dispatchEvent(new Event('visibilitychange'));''', hidden)


def mix(phone, play):
    """One second of what the speaker gives, as the browser mixes it. The game stands still meanwhile."""
    hide(phone, True)
    return answer(phone, f'''
        const context = new OfflineAudioContext(2, 44100, 44100);
        PageSpeaker.sounds = () => true;
        PageMusic.gain = 1;
        PageSpeaker.connect(context);
        {play}
        return [...(await context.startRendering()).getChannelData(0)];''')


def test_music_begins_with_the_first_tap_and_rests_while_hidden():
    with open_game() as phone:
        phone.wait(lambda: phone.tell('PageMusic.runs'), 120)
        assert phone.tell('PageSpeaker.context') is None
        phone.tap(0.5, 0.3)
        phone.wait(lambda: phone.tell('PageSpeaker.sounds()'))
        phone.driver.execute_script('''
            window.ear = new AnalyserNode(PageSpeaker.context);
            PageMusic.output.connect(ear);
            window.hear = () => {
                const heard = new Float32Array(ear.fftSize);
                ear.getFloatTimeDomainData(heard);
                return Math.max(...heard);
            };''')
        phone.wait(lambda: phone.tell('hear()') > 0.001)
        hide(phone, True)
        phone.wait(lambda: phone.tell('PageSpeaker.context.state') == 'suspended')
        assert not phone.tell('PageMusic.runs')
        hide(phone, False)
        phone.wait(lambda: phone.tell('hear()') > 0.001)


def test_headphones_that_are_slow_to_begin_keep_their_sound():
    with open_game() as phone:
        phone.driver.execute_script('''
            const clock = Object.getOwnPropertyDescriptor(BaseAudioContext.prototype, 'currentTime');
            const begun = new Map();
            Object.defineProperty(AudioContext.prototype, 'currentTime', { get() {
                if (!begun.has(this)) begun.set(this, performance.now());
                return performance.now() - begun.get(this) < 1400 ? 0 : clock.get.call(this);
            } });''')
        phone.tap(0.5, 0.3)
        phone.wait(lambda: phone.tell('PageSpeaker.sounds()'))
        time.sleep(4)
        assert not phone.tell('PageSpeaker.isLost')


def test_sound_is_back_with_the_next_tap_after_a_call():
    stand = "Object.defineProperty(context, 'currentTime', { get: () => 9 }); context.resume = async () => {};"
    with open_game() as phone:
        phone.wait(lambda: phone.tell('PageMusic.runs'), 120)
        phone.tap(0.5, 0.3)
        for name, trouble in {
            'suspended': 'context.suspend();',
            'interrupted': stand + """Object.defineProperty(context, 'state', { get: () => 'interrupted' });
                context.dispatchEvent(new Event('statechange'));""",
            'running, and its clock stands still': stand,
        }.items():
            phone.wait(lambda: phone.tell('PageSpeaker.sounds()'))
            phone.driver.execute_script(f'const {{ context }} = PageSpeaker; {trouble}')
            if 'running' in name:
                hide(phone, True)
                hide(phone, False)
            time.sleep(7)
            phone.tap(0.5, 0.3)
            time.sleep(2)
            begun = phone.tell('PageSpeaker.context.currentTime')
            time.sleep(1)
            assert phone.tell('PageSpeaker.sounds() && PageSpeaker.context.currentTime') > begun, name
            assert phone.tell('PageMusic.parts.some(part => part.source)'), name


def test_parts_of_music_join_without_a_gap():
    with open_game() as phone:
        heard = mix(phone, '''
            let sample = 0;
            PageMusic.decode = () => {
                const part = new AudioBuffer({ length: 8192, sampleRate: 44100 });
                part.copyToChannel(part.getChannelData(0).map(() => 0.5 * Math.sin(sample++ * 2 * Math.PI / 100)), 0);
                return part;
            };
            PageMusic.parts = [];
            PageMusic.run();
            for (let i = 0; i < 4; ++i) PageMusic.fill();''')
    # Any three samples of an even tone agree in this.
    turn = 2 * math.cos(2 * math.pi / 100)
    assert max(heard) > 0.45
    assert all(abs(heard[i + 1] - turn * heard[i] + heard[i - 1]) < 0.001 for i in range(3000, len(heard) - 1))


def test_music_goes_round_without_a_gap():
    with open_game() as phone:
        phone.wait(lambda: phone.tell('PageMusic.runs'), 120)
        hide(phone, True)
        again, silent = answer(phone, '''
            const part = () => PageMusic.decode().getChannelData(0);
            const first = part();
            const heard = new Float32Array(first.length * 800); // Over two minutes: longer than any tune.
            for (let start = 0; start < heard.length; start += first.length) heard.set(part(), start);
            const again = heard.findIndex((_, i) => first.every((sample, k) => heard[i + k] === sample));
            let silent = 0;
            for (let i = 0, run = 0; i < heard.length; ++i) silent = Math.max(silent, run = heard[i] ? 0 : run + 1);
            return [again, silent];''')
    assert again > 0 and silent < 100, (again, silent)


def test_one_sound_keeps_its_loudness_and_many_are_turned_down():
    tone = 'PageSpeaker.add(-1, Int16Array.from({ length: 44100 }, (_, i) => 16384 * Math.sin(i / 20)), 44100);'
    with open_game() as phone:
        one = mix(phone, tone + 'PageSpeaker.start(-1, -1, 0, 1, 1, false);')
        many = mix(phone, tone + 'for (let id = -9; id < -1; ++id) PageSpeaker.start(id, -1, 0, 1, 1, false);')
    assert 0.48 < max(one[22050:]) < 0.52
    assert 0.8 < max(many[22050:]) < 1, max(many[22050:])


def test_a_film_keeps_step_with_the_game():
    with open_game() as phone:
        hide(phone, True)
        film = answer(phone, '''
            const bytes = await (await fetch('/video/clips/helpers.mp4')).arrayBuffer();
            const number = PageFilms.open(new Uint8Array(bytes), 44100);
            const film = PageFilms.films.get(number);
            while (!film.state) await new Promise(then => setTimeout(then, 10));
            const length = film.element.duration;
            const sound = film.sound.length;
            GLctx.bindTexture(GLctx.TEXTURE_2D, GLctx.createTexture());
            let pictures = 0;
            const start = performance.now();
            for (let now = 0; now < 2.5; now = (performance.now() - start) / 1000) {
                if (PageFilms.goOn(number, now)) PageFilms.upload(number) || ++pictures;
                await new Promise(then => setTimeout(then, 10));
            }
            const lag = film.seconds - film.element.currentTime;
            PageFilms.close(number);
            return { length, sound, pictures, lag };''')
    assert film['length'] == 3 and film['sound'] == 3 * 44100, film
    assert film['pictures'] > 5 and abs(film['lag']) < 0.5, film


def test_a_link_that_the_browser_refuses_opens_with_the_next_tap():
    with open_game() as phone:
        phone.driver.execute_script('''
            window.asked = [];
            window.open = address => asked.push(address) > 1 ? {} : null;
            PageSystem.openPage('https://example.org/');''')
        phone.tap(0.5, 0.5)
        phone.wait(lambda: phone.tell('asked.length') == 2)
        assert phone.tell('asked') == ['https://example.org/'] * 2
