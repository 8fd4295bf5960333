"""What stands between a player and the server: a proxy that answers "502" while the server restarts, or a school's virus
scanner, which hands a file on once it has come whole."""
import http.server
import time

from delivery import events, open_title
from hotel import Nothing, hold_back, let_go
from phone import ADDRESS, Phone, Safari
from play import DENSITY, OK, PLAY, is_green, press
from server import Server


class BadGateway(http.server.BaseHTTPRequestHandler):
    def do_GET(self):
        self.send_error(502)

    do_POST = do_GET

    def log_message(self, *_):
        pass


def is_told(phone):
    return 'Check your connection' in phone.tell('document.body.innerText')


def test_a_server_that_restarts_has_no_newer_game():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        hold_back(phone, '*/built-in/*')
        phone.driver.get(server.address)
        open_title(phone)
        phone.driver.execute_script('window.isFirst = true')
        phone.wait(lambda: phone.tap(*PLAY) or 'A51_Download' in events(phone), 60)
        with server.replaced(BadGateway):
            let_go(phone)
            phone.wait(lambda: is_green(phone, OK), 60)
        press(phone, OK)
        phone.wait(lambda: 'A53_LoadingEnd' in events(phone), 60)
        assert phone.tell('window.isFirst')


def test_the_page_is_loaded_anew_once_the_server_is_back():
    before_the_first_picture = 'PageWindow.startAnew(); PageCover.end()'
    play_here = 'PageStore.giveWay(); setTimeout(() => document.querySelector(".notice button").click(), 1000)'
    for browser in (Phone, Safari):
        with Server() as server, browser(server.address) as phone:
            for leave, answer in (('PageWindow.startAnew()', BadGateway), (before_the_first_picture, Nothing),
                                  (play_here, BadGateway)):
                open_title(phone)
                with server.replaced(answer):
                    phone.driver.execute_script('window.isFirst = true;' + leave)
                    phone.wait(lambda: is_told(phone))
                    time.sleep(3)
                    assert phone.tell('window.isFirst') and is_told(phone)
                phone.wait(lambda: not phone.tell('window.isFirst'))


def test_who_was_told_of_a_silence_is_granted_a_longer_one():
    longer_than_at_first = 25
    with Phone('about:blank', density=DENSITY) as phone:
        hold_back(phone, '*.wasm')
        phone.driver.get(ADDRESS)
        phone.wait(lambda: is_told(phone))
        phone.driver.execute_script('window.isFirst = true')
        phone.tap(0.5, 0.5)
        phone.wait(lambda: not phone.tell('window.isFirst'))
        time.sleep(longer_than_at_first)
        assert not is_told(phone)
        let_go(phone)
        open_title(phone)

        hold_back(phone, '*/built-in/*')
        phone.wait(lambda: phone.tap(*PLAY) or is_green(phone, OK), 60)
        press(phone, OK)
        time.sleep(longer_than_at_first)
        assert not is_green(phone, OK)
        let_go(phone)
        phone.wait(lambda: 'A53_LoadingEnd' in events(phone), 60)
