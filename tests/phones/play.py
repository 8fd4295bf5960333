"""A player's first half hour: a lesson, a won stage, a purchase, and a server that goes and comes back."""
import itertools
import subprocess
import tempfile
import time
from pathlib import Path

import msgpack

from delivery import begin, events, loaded, open_title, update
from phone import ADDRESS, Phone
from server import PROGRAM, Server

# Green buttons, beside their words.
PLAY = (0.3, 0.89)
OFFER = (0.69, 0.257)
BUY = (0.31, 0.656)
PAY = (0.33, 0.555)
OK = (0.32, 0.637)
STAGE = (0.4, 0.83)

DIAMONDS = (0.935, 0.032)
MAIL = (0.595, 0.953)
OFFLINE_MARK = (0.646, 0.938)

# The way to another language.
MENU = (0.91, 0.08)
NEWS = (0.5, 0.585)
OPTIONS = (0.755, 0.585)
LANGUAGE = (0.67, 0.63)
SUPPORT = (0.68, 0.32)
COUPON = (0.5, 0.41)
PASTE = (0.76, 0.505)
KOREAN = (0.5, 0.437)
CHANGE = (0.33, 0.567)
RETRY = (0.33, 0.636)

# What wins the first stage, whose board always begins alike: the pair that the lesson shows, the other hearts from
# below, so that none has moved when its turn comes, and the button that follows a loss.
HEARTS = [(0.5, 0.547), (0.7, 0.638), (0.3, 0.592), (0.7, 0.454), (0.3, 0.362), (0.57, 0.93)]

# Sharp enough to find a button, and quickly drawn.
DENSITY = 0.25

FIRST_STAGE = 10001
FIRST_LESSON = 600100


def is_green(phone, place):
    """Not while it fades, or lies in the shade of a window."""
    return all(abs(seen - wanted) < 20 for seen, wanted in zip(phone.colour(*place), (84, 207, 111)))


def tap_until(phone, condition, *places):
    """One place after the other, over and over."""
    places = itertools.cycle(places)
    phone.wait(lambda: phone.tap(*next(places)) or condition(), 60)


def press(phone, place):
    """A green button, once it's there. It may take no taps yet, so one that stays is tapped again."""
    phone.wait(lambda: is_green(phone, place), 60)
    tap_until(phone, lambda: not all(is_green(phone, place) for _ in range(8)), place)


def save(phone, file='pinfo'):
    """What the player has; `ptable` is what the server has confirmed of it."""
    return msgpack.unpackb(bytes(phone.driver.execute_script('''
        const device = FS.readdir('/player/local').pop();
        return Array.from(FS.readFile(`/player/local/${device}/${arguments[0]}.json`));''', file)))


def diamonds(phone):
    return save(phone)['inventoryCache']['diamond']['diamond']


def reload(phone):
    phone.driver.execute_async_script('PageDisk.whenSettled(arguments[0])')
    phone.driver.refresh()
    press(phone, PLAY)


def begin_first_stage(phone):
    press(phone, PLAY)
    phone.wait(lambda: 'A731_Exp1GameReady' in events(phone), 60)


def win_first_stage(phone):
    tap_until(phone, lambda: save(phone)['stageCache']['final'] == FIRST_STAGE, *HEARTS)


def visit_late(phone, server, *steps):
    """As a player who has won the first stages, and done this, on another device, whose id the server's cookie holds."""
    with tempfile.TemporaryDirectory() as folder:
        # The second start brings to the server what the first has given.
        subprocess.run([PROGRAM.with_name('loft-tools'), '--script', '-', '--reached', '8', '--player', folder,
                        '--date', time.strftime('%Y-%m-%dT%H:%M', time.gmtime()),
                        '--server', server.address.split('/')[2].replace('loft.test', '127.0.0.1')],
                       input='\n'.join(('enter', *steps, 'restart', 'enter', 'quit', '')), text=True, check=True)
        device = next(Path(folder).glob('*/local/*')).name
    phone.ask('Network.setCookie', name='loft-device', value=device, url=server.address + 'device', path='/device')
    phone.driver.get(server.address)


def open_lobby(phone, server, *steps):
    visit_late(phone, server, *steps)
    press(phone, PLAY)
    phone.wait(lambda: is_green(phone, STAGE), 60)


def test_the_first_lesson_and_a_won_stage():
    with Phone(ADDRESS, density=DENSITY) as phone:
        begin_first_stage(phone)
        win_first_stage(phone)
        assert FIRST_LESSON in save(phone)['userCache']['tutorialList']
        reload(phone)
        phone.wait(lambda: 'A831_Exp2GameReady' in events(phone), 60)


def test_a_purchase():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        open_lobby(phone, server)
        tap_until(phone, lambda: is_green(phone, OFFER), DIAMONDS)
        before = diamonds(phone)
        for button in (OFFER, BUY, PAY):
            press(phone, button)
        phone.wait(lambda: diamonds(phone) == before + 50)
        reload(phone)
        phone.wait(lambda: is_green(phone, STAGE), 60)
        assert diamonds(phone) == before + 50


def test_the_coupons_button_opens_the_phones_keyboard_which_can_paste():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        open_lobby(phone, server)
        for place in (MENU, OPTIONS, SUPPORT, COUPON, PASTE):
            phone.tap(*place)
            time.sleep(2)
        assert phone.tell('PageKeyboard.hasKeys()')


def test_a_stage_won_without_the_server_reaches_it_later():
    with Server() as server, Phone(server.address, density=DENSITY) as phone:
        begin_first_stage(phone)
        server.stop()
        win_first_stage(phone)
        assert save(phone, 'ptable')['stageCache']['final'] < FIRST_STAGE
        server.start()
        phone.wait(lambda: save(phone, 'ptable')['stageCache']['final'] == FIRST_STAGE)


def test_the_lobby_tells_when_the_server_is_gone():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        open_lobby(phone, server)
        unmarked = phone.colour(*OFFLINE_MARK)
        server.stop()
        phone.wait(lambda: phone.colour(*OFFLINE_MARK) != unmarked)
        phone.tap(*MAIL)
        press(phone, OK)
        server.start()
        phone.wait(lambda: phone.colour(*OFFLINE_MARK) == unmarked)


def test_another_language_is_chosen_without_the_server_and_its_letters_and_pages_follow():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        open_lobby(phone, server)
        for place in (MENU, OPTIONS, LANGUAGE, KOREAN):
            phone.tap(*place)
            time.sleep(2)
        server.stop()
        press(phone, CHANGE)
        phone.wait(lambda: is_green(phone, STAGE) or is_green(phone, RETRY) and phone.tap(*RETRY), 120)
        server.start()
        phone.wait(lambda: loaded(phone, 'transferSize').get('/packages/built-in/fonts'), 60)
        news = Path(__file__).parents[2] / 'content/site/kr/news.html'
        tap_until(phone, lambda: loaded(phone, 'encodedBodySize').get('/news') == news.stat().st_size, MENU, NEWS)


def test_a_page_whose_packages_the_server_no_longer_has_is_loaded_anew():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        visit_late(phone, server)
        open_title(phone)
        phone.driver.execute_script('''
            const file = '/data/made/assetbundles/version.txt';
            const list = JSON.parse(FS.readFile(file, { encoding: 'utf8' }));
            list.mBuildHash.push({ ...list.mBuildHash[0], name: 'old', hashCode: '0'.repeat(32) });
            FS.writeFile(file, JSON.stringify(list));''')
        phone.tap(*PLAY)
        update(phone)
        begin(phone)
