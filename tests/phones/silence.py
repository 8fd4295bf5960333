"""A server that takes every call and says nothing. The player is told, loses nothing, and goes on when it speaks again."""
from delivery import events, open_title
from phone import ADDRESS, Phone
from play import (BUY, DENSITY, DIAMONDS, FIRST_STAGE, MAIL, OFFER, OK, PAY, PLAY, STAGE, begin_first_stage, diamonds,
                  is_green, open_lobby, press, reload, save, tap_until, win_first_stage)
from server import Server

TAKE_ALL = (0.32, 0.815)
THANKS = (0.33, 0.567)  # "Your purchase will soon be in your mailbox."


def test_a_first_download_that_stops_is_told_and_goes_on():
    def is_told():
        return is_green(phone, OK)

    with Server('--fault', 'Stall:built-in/levels') as server, Phone(server.address, density=DENSITY) as phone:
        open_title(phone)
        phone.driver.execute_script('''
            const ask = fetch;
            fetch = (address, options) => {
                if (!address.endsWith('built-in/art_blasts')) return ask(address, options);
                fetch = ask;
                window.wasEmpty = true;
                return Promise.resolve(new Response());
            };''')
        phone.wait(lambda: phone.tap(*PLAY) or is_told(), 60)
        press(phone, OK)
        phone.wait(is_told, 120)  # Half a package has come.
        server.fall_silent()
        press(phone, OK)
        phone.wait(is_told, 120)
        server.go_on()
        press(phone, OK)
        phone.wait(lambda: 'A53_LoadingEnd' in events(phone), 60)
        assert phone.tell('window.wasEmpty')  # And so all that was told in one page.


def test_a_stage_won_meanwhile_reaches_the_server_later():
    with Server() as server, Phone(server.address, density=DENSITY) as phone:
        begin_first_stage(phone)
        server.fall_silent()
        win_first_stage(phone)
        phone.wait(lambda: 'pings unanswered' in phone.said(), 60)
        server.go_on()
        phone.wait(lambda: save(phone, 'ptable')['stageCache']['final'] == FIRST_STAGE, 60)


def test_what_was_paid_for_meanwhile_comes_once():
    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        open_lobby(phone, server)
        tap_until(phone, lambda: is_green(phone, OFFER), DIAMONDS)
        before = diamonds(phone)
        for button in (OFFER, BUY):
            press(phone, button)
        phone.wait(lambda: is_green(phone, PAY), 60)
        server.fall_silent()
        press(phone, PAY)
        press(phone, THANKS)
        server.go_on()
        reload(phone)
        phone.wait(lambda: is_green(phone, STAGE), 60)
        tap_until(phone, lambda: is_green(phone, TAKE_ALL), MAIL)
        press(phone, TAKE_ALL)
        phone.wait(lambda: diamonds(phone) == before + 50)


def test_a_game_that_never_arrives_is_told():
    for file in ('*/start.*.pack', '*/device'):
        with Phone('about:blank') as phone:
            phone.ask('Fetch.enable', patterns=[{'urlPattern': file}])  # The browser asks us, and we don't answer.
            phone.driver.get(ADDRESS)
            phone.wait(lambda: 'Check your connection' in phone.tell('document.body.innerText'), 60)
            phone.ask('Fetch.disable')
            phone.tap(0.5, 0.5)
            open_title(phone)
