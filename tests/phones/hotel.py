"""The net of a hotel or train answers everything with its own login page, status 200. Browsers may keep that, and nobody
may be locked out by it once the net is good again."""
import contextlib
import http.server

from delivery import events, open_title
from phone import Phone
from play import DENSITY, OK, PLAY, is_green, press
from server import Server
from storage import delete_storage, device_id


class LoginPage(http.server.BaseHTTPRequestHandler):
    def do_GET(self):
        page = b'<!DOCTYPE html><title>Welcome</title><p>Room number: <input>' + b' ' * 100_000
        self.send_response(200)
        self.send_header('Content-Type', 'text/plain')  # Not all of them say that it's html.
        self.send_header('Content-Length', str(len(page)))
        self.send_header('Cache-Control', 'public, max-age=31536000')
        self.end_headers()
        self.wfile.write(page)

    def do_POST(self):
        self.rfile.read(int(self.headers.get('Content-Length', 0)))
        self.do_GET()

    def log_message(self, *_):
        pass


class Nothing(LoginPage):
    content_type = 'text/html'

    def do_GET(self):
        self.send_response(200)
        self.send_header('Content-Length', '0')
        self.send_header('Content-Type', self.content_type)
        self.send_header('Cache-Control', 'no-store')
        self.end_headers()


class FormerServer(Nothing):
    content_type = 'text/plain'


class Refusal(LoginPage):
    def do_GET(self):
        self.send_error(405)


class TooManyRequests(LoginPage):
    def do_GET(self):
        self.send_error(429)


def hotel(server, answer=LoginPage):
    """Nobody reaches the server through it."""
    return server.replaced(answer)


def hold_back(phone, *files):
    """Until `let_go` they aren't asked for."""
    phone.ask('Fetch.enable', patterns=[{'urlPattern': file} for file in files])


def let_go(phone):
    phone.ask('Fetch.disable')


@contextlib.contextmanager
def opened_in_hotel(phone, server, file, answer=LoginPage):
    """All but that has come before the net was a hotel's."""
    hold_back(phone, file)
    phone.ask('Page.navigate', url=server.address)
    phone.wait(lambda: phone.tell('window.Module && document.readyState') == 'complete')
    with hotel(server, answer):
        let_go(phone)
        yield


def wait_for_word(phone):
    phone.wait(lambda: 'Check your connection' in phone.tell('document.body.innerText'), 60)


def test_a_part_of_the_game_is_asked_for_anew():
    for file in ('*/loft.*.wasm', '*/start.*.pack'):
        with Server() as server, Phone('about:blank', density=DENSITY) as phone:
            with opened_in_hotel(phone, server, file):
                wait_for_word(phone)
            phone.tap(0.5, 0.5)
            open_title(phone)


def test_what_the_browser_has_kept_instead_is_asked_for_anew():
    with Server() as server, Phone(server.address, density=DENSITY) as phone:
        open_title(phone)
        phone.wait(lambda: phone.tell('PageMusic.runs'))
        with hotel(server):
            phone.tell('''Promise.all(performance.getEntriesByType('resource').map(file =>
                fetch(file.name, { cache: 'reload' }).then(answer => answer.text())))''')
        phone.driver.refresh()
        open_title(phone)
        phone.wait(lambda: phone.tell('PageMusic.runs'))


def test_the_device_is_asked_for_until_the_server_answers():
    with Server() as server, Phone(server.address, density=DENSITY) as phone:
        open_title(phone)
        before = device_id(phone)
        for answer in (LoginPage, Nothing, TooManyRequests):
            phone.driver.get(server.address + 'time')
            delete_storage(phone)
            with opened_in_hotel(phone, server, '*/device', answer):
                wait_for_word(phone)
            open_title(phone)
            assert device_id(phone) == before


def test_what_never_tells_the_device_shuts_nobody_out():
    for answer in (Refusal, FormerServer):
        with Server() as server, Phone('about:blank', density=DENSITY) as phone:
            with opened_in_hotel(phone, server, '*/device', answer):
                open_title(phone)


def test_packages_and_music_come_once_the_net_is_good():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        hold_back(phone, '*.ogg', '*/built-in/*')
        phone.driver.get(server.address)
        open_title(phone)
        phone.driver.execute_script('window.isFirst = true')
        phone.wait(lambda: phone.tap(*PLAY) or 'A51_Download' in events(phone), 60)
        with hotel(server):
            let_go(phone)
            phone.wait(lambda: is_green(phone, OK), 60)
        phone.wait(lambda: phone.tell('PageMusic.runs'))  # The title's own: the packages bring more.
        press(phone, OK)
        phone.wait(lambda: 'A53_LoadingEnd' in events(phone), 60)
        assert phone.tell('window.isFirst')
