"""How the game comes to a phone."""
from phone import Phone
from server import Server

MOST_BYTES_UP_TO_THE_TITLE = 6_000_000


def open_title(phone):
    phone.wait(lambda: phone.tell('Module.calledRun') and 'A40_LoginView' in events(phone), 60)


def events(phone):
    """What the game notes about a new player's way, once for each step."""
    return phone.tell("FS.readFile('/player/preferences.txt', { encoding: 'utf8' })")


def loaded(phone, size):
    """Each file's name, and how many of its bytes have come: by 'encodedBodySize' ever, by 'transferSize' this time."""
    return dict(phone.tell(f'''performance.getEntriesByType('resource').concat(performance.getEntriesByType('navigation'))
        .map(file => [new URL(file.name).pathname, file.{size}])'''))


def test_first_visit():
    with Server() as server, Phone(server.address) as phone:
        open_title(phone)
        files = loaded(phone, 'encodedBodySize')
        assert sum(files.values()) < MOST_BYTES_UP_TO_THE_TITLE, files
        phone.tap(0.5, 0.89)
        phone.wait(lambda: 'A53_LoadingEnd' in events(phone), 60)
        assert '/packages/built-in/fonts' in loaded(phone, 'encodedBodySize')
        packages = "FS.readdir('/player/caches/' + FS.readdir('/player/caches').pop()).sort()"
        kept = phone.tell(packages)

        phone.driver.refresh()
        open_title(phone)
        again = {name for name, size in loaded(phone, 'transferSize').items() if size > 1000 and '.' in name}
        assert not again, again
        phone.wait(lambda: phone.tell('PageDisk.areDownloadsBack'))
        assert phone.tell(packages) == kept


def test_browser_that_is_too_old():
    with Server() as server, Phone('about:blank') as phone:
        phone.ask('Page.addScriptToEvaluateOnNewDocument', source='WebAssembly.validate = () => false')
        phone.driver.get(server.address)
        assert 'This browser can’t show the game' in phone.tell('document.body.innerText')
