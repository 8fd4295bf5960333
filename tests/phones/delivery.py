"""How the game comes to a phone."""
import time

from phone import ADDRESS, Phone
from server import Server

MOST_BYTES_UP_TO_THE_TITLE = 4_200_000
MOST_BYTES_UP_TO_THE_FIRST_STAGE = 9_200_000
PLAY = (0.5, 0.89)
UPDATE = (0.5, 0.573)


def open_title(phone):
    phone.wait(lambda: phone.tell('Module.calledRun') and 'A40_LoginView' in events(phone), 60)


def begin(phone):
    phone.wait(lambda: phone.tap(*PLAY) or 'A53_LoadingEnd' in events(phone), 60)


def update(phone):
    """By the button under "A new version is ready!"."""
    phone.driver.execute_script('window.isOld = true')
    phone.wait(lambda: phone.tap(*UPDATE) or not phone.tell('window.isOld'), 90)
    open_title(phone)


def events(phone):
    """What the game notes about a new player's way, once for each step."""
    file = "'/player/preferences.txt'"
    return phone.tell(f"FS.analyzePath({file}).exists ? FS.readFile({file}, {{ encoding: 'utf8' }}) : ''")


def loaded(phone, size):
    """Each file's name, and how many of its bytes have come: by 'encodedBodySize' ever, by 'transferSize' this time."""
    return dict(phone.tell(f'''performance.getEntriesByType('resource').concat(performance.getEntriesByType('navigation'))
        .map(file => [new URL(file.name).pathname, file.{size}])'''))


def test_first_visit():
    def kept():
        """The packages that have been stored."""
        return phone.tell("FS.readdir('/player/caches/' + FS.readdir('/player/caches').pop()).sort()")

    with Server() as server, Phone('about:blank') as phone:
        phone.ask('Network.enable')
        phone.ask('Network.setBlockedURLs', urls=['*/music'])  # The rest comes after it.
        phone.driver.get(server.address)
        open_title(phone)
        files = loaded(phone, 'encodedBodySize')
        # The title's tune comes once the title stands.
        assert sum(size for name, size in files.items() if '.ogg' not in name) < MOST_BYTES_UP_TO_THE_TITLE, files
        begin(phone)
        phone.wait(lambda: 'A731_Exp1GameReady' in events(phone), 60)
        files = loaded(phone, 'encodedBodySize')
        assert sum(files.values()) < MOST_BYTES_UP_TO_THE_FIRST_STAGE, files
        phone.ask('Network.setBlockedURLs', urls=[])
        phone.wait(lambda: any('helpers.mp4' in name for name in loaded(phone, 'encodedBodySize')), 60)
        fetched = {name.split('/')[-1] for name in loaded(phone, 'encodedBodySize')}
        assert 'art_town' in fetched and not fetched & {'fonts', 'opening.mp4'}, fetched
        phone.wait(lambda: phone.tell('PageDisk.changed.size + PageStore.batches.length === 0'))
        before = kept()

        phone.driver.refresh()
        open_title(phone)
        again = {name for name, size in loaded(phone, 'transferSize').items() if size > 1000 and '.' in name}
        assert not again, again
        phone.wait(lambda: phone.tell('PageDisk.areDownloadsBack'))
        assert kept() == before


def test_who_speaks_japanese_gets_the_letters_of_names_last():
    def packages():
        return [name for name in loaded(phone, 'encodedBodySize') if '/built-in/' in name or name.endswith('.mp4')]

    agree = (0.5, 0.645)
    with Phone('about:blank', density=0.25) as phone:
        phone.ask('Emulation.setUserAgentOverride', userAgent=phone.tell('navigator.userAgent'), acceptLanguage='ja')
        phone.driver.get(ADDRESS)
        open_title(phone)
        phone.wait(lambda: phone.tap(*agree) or 'PREFS_STRING_TERMS_SERVICE' in events(phone))
        begin(phone)
        phone.wait(lambda: any(name.endswith('/fonts') for name in packages()), 60)
        assert packages()[-1].endswith('/fonts') and any('helpers.mp4' in name for name in packages()), packages()


def test_browsers_leave_language_and_light_of_the_game_alone():
    with Phone('chrome://translate-internals/', density=0.25) as phone:
        looked_at = phone.driver.current_window_handle
        phone.driver.switch_to.new_window('tab')
        game = phone.driver.current_window_handle
        phone.ask('Emulation.setUserAgentOverride', userAgent=phone.tell('navigator.userAgent'), acceptLanguage='de')
        phone.ask('Emulation.setAutoDarkModeOverride', enabled=True)
        phone.ask('Emulation.setEmulatedMedia', features=[{'name': 'prefers-color-scheme', 'value': 'dark'}])
        phone.ask('Network.enable')
        phone.ask('Network.setBlockedURLs', urls=['*.wasm'])  # What stands there before the game comes.
        phone.driver.get(ADDRESS)
        phone.wait(lambda: 'Check your connection' in phone.tell('document.body.innerText'))
        assert min(phone.colour(0.5, 0.95)) > 200
        phone.driver.switch_to.window(looked_at)
        language = '[...document.querySelectorAll(".detection-logs-adopted-language")].pop().textContent'
        phone.wait(lambda: phone.tell(language) == 'de (German)')


def test_music_follows_the_title():
    with Phone('about:blank', density=0.25) as phone:
        phone.ask('Network.enable')
        phone.ask('Network.setBlockedURLs', urls=['*.ogg'])
        phone.driver.get(ADDRESS)
        open_title(phone)
        assert not phone.tell('PageMusic.runs')
        phone.ask('Network.setBlockedURLs', urls=[])
        phone.wait(lambda: phone.tell('PageMusic.runs'))


def test_a_slow_line_is_not_taken_for_a_silent_one():
    def has_begun():
        assert 'Check your connection' not in phone.tell('document.body.innerText')
        return phone.tell('Module.calledRun')

    with Phone('about:blank', density=0.25) as phone:
        phone.ask('Network.enable')
        bytes_per_second = 75_000
        phone.ask('Network.emulateNetworkConditions', offline=False, latency=0, uploadThroughput=-1,
                  downloadThroughput=bytes_per_second)
        phone.driver.get(ADDRESS)
        phone.wait(has_begun, 120)
        # The packages would have to wait for the title's music.
        open_title(phone)
        phone.ask('Network.emulateNetworkConditions', offline=False, latency=0, uploadThroughput=-1,
                  downloadThroughput=-1)
        begin(phone)
        assert not any('.ogg' in name for name in loaded(phone, 'encodedBodySize'))


def fetch_packages_slowly(phone, bytes_per_second):
    """The rest has come quickly."""
    phone.driver.get(ADDRESS)
    open_title(phone)
    phone.ask('Network.enable')
    phone.ask('Network.emulateNetworkConditions', offline=False, latency=0, uploadThroughput=-1,
              downloadThroughput=bytes_per_second)
    phone.wait(lambda: phone.tap(*PLAY) or 'A51_Download' in events(phone), 60)


def test_packages_that_wait_for_others_are_not_taken_for_silent():
    with Phone('about:blank', density=0.25) as phone:
        fetch_packages_slowly(phone, 100_000)
        phone.wait(lambda: 'A53_LoadingEnd' in events(phone), 90)


def test_packages_come_while_the_player_looks_at_another_tab():
    with Phone('about:blank', density=0.25) as phone:
        fetch_packages_slowly(phone, 500_000)
        phone.driver.execute_script('open("licences")')
        game, other = phone.driver.window_handles
        phone.driver.switch_to.window(other)
        phone.wait(lambda: phone.tell("""opener.performance.getEntriesByType('resource')
            .filter(file => file.name.includes('/built-in/')).length""") > 20)
        assert phone.tell('opener.document.hidden')
        phone.driver.switch_to.window(game)
        phone.wait(lambda: 'A53_LoadingEnd' in events(phone))


def test_browser_that_cannot_show_the_game():
    for lack, word in (('validate = () => false', 'This browser can’t show the game'),
                       ('instantiate = async () => { throw new RangeError() }', 'Your phone is short of memory')):
        with Phone('about:blank', density=0.25) as phone:
            phone.ask('Page.addScriptToEvaluateOnNewDocument', source=f'WebAssembly.{lack}')
            phone.driver.get(ADDRESS)
            phone.wait(lambda: word in phone.tell('document.body.innerText'))
            phone.driver.execute_script('PageCover.silence = PageCover.longestSilence - 1')
            time.sleep(2)
            assert word in phone.tell('document.body.innerText')


def test_a_page_whose_version_the_server_no_longer_takes_is_loaded_anew():
    with Server() as server, Phone('about:blank', density=0.25) as phone:
        another_version = phone.ask('Page.addScriptToEvaluateOnNewDocument', source='''
            const ask = fetch;
            fetch = async (address, options) => {
                const answer = await ask(address, options);
                if (!String(address).endsWith('/develop')) return answer;
                const letters = Array.from(new Uint8Array(await answer.arrayBuffer()), byte => String.fromCharCode(byte));
                const text = letters.join('').replace(/(version.)\\d/, '$19');
                return new Response(Uint8Array.from(text, letter => letter.charCodeAt(0)));
            };''')
        phone.driver.get(server.address)
        open_title(phone)
        phone.ask('Page.removeScriptToEvaluateOnNewDocument', **another_version)
        update(phone)
        begin(phone)


def test_the_game_is_shown_once_its_pictures_are_decoded():
    with Phone('about:blank') as phone:
        phone.ask('Page.addScriptToEvaluateOnNewDocument', source='''
            const whenLet = new Promise(then => { window.letDecode = then; });
            const decode = createImageBitmap;
            window.createImageBitmap = (...words) => whenLet.then(() => decode(...words));''')
        phone.driver.get(ADDRESS)
        phone.wait(lambda: phone.tell('Module.calledRun'))
        time.sleep(1)
        assert phone.tell('PageCover.element.style.opacity') == ''
        phone.driver.execute_script('letDecode()')
        phone.wait(lambda: phone.tell('PageCover.element.style.opacity') == '0')
