"""The game's clock, by which hearts come back, events end and days begin."""
import time

from phone import Phone
from play import open_lobby, save
from senses import hide
from server import Server

SECONDS_TO_A_HEART = 1200
MOST_SECONDS_LATE = 15  # A busy machine takes its time over the server's answer.


def is_countdown_right(phone):
    """That to the next heart. What is on the screen lies in the game's memory as text."""
    texts = phone.tell(r"new TextDecoder('latin1').decode(HEAPU8).match(/\b\d\d:\d\d\0/g) || []")
    left = save(phone)['inventoryCache']['heart']['heartRT'] + SECONDS_TO_A_HEART - time.time()
    shown = [int(text[:2]) * 60 + int(text[3:5]) for text in texts]
    return any(-1 < seconds - left < MOST_SECONDS_LATE for seconds in shown)


def sleep(phone, seconds):
    """Meanwhile the only clock of the phone that nobody can set stands still."""
    hide(phone, True)
    phone.driver.execute_script('''
        const now = performance.now.bind(performance), begun = now();
        performance.now = () => begun;
        window.wake = () => {
            const slept = now() - begun;
            performance.now = () => now() - slept;
        };''')
    time.sleep(seconds)
    phone.driver.execute_script('wake()')
    hide(phone, False)


def test_a_hearts_countdown_is_right_while_one_looks_and_after_a_sleep():
    with Server() as server, Phone('about:blank', density=0.25) as phone:
        open_lobby(phone, server, 'lose')
        phone.wait(lambda: is_countdown_right(phone))
        time.sleep(2 * MOST_SECONDS_LATE)
        assert is_countdown_right(phone)
        sleep(phone, 2 * MOST_SECONDS_LATE)
        phone.wait(lambda: is_countdown_right(phone))
