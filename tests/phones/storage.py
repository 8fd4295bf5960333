"""Progress is never lost: not by a killed browser, deleted storage, a second tab, a full disk or a sleeping page."""
import os
import random
import re
import shutil
import signal
import subprocess
import tempfile
import time

from delivery import events, open_title
from phone import ADDRESS, Phone, Safari
from server import PROGRAM

# What a command of the game does, in short: files that belong together, each synced, and then the screen shows it.
SAVING = '''
    const save = text => {
        const bytes = Int8Array.from(text, letter => letter.charCodeAt(0)); // As they come from the game's memory.
        for (const name of ['gold', 'items']) {
            FS.writeFile(`/player/${name}.new`, bytes);
            const file = FS.open(`/player/${name}.new`);
            file.stream_ops.fsync(file);
            FS.close(file);
            FS.rename(`/player/${name}.new`, `/player/${name}`);
        }
    };
'''


def saved(phone):
    return phone.tell("['gold', 'items'].map(name => FS.analyzePath('/player/' + name).exists"
                      " ? FS.readFile('/player/' + name, { encoding: 'utf8' }) : '')")


def wait_for_folder(phone):
    phone.wait(lambda: phone.tell('Module.calledRun && PageStore.number > 0'), 60)


def save_on_and_on(phone):
    """Up from what is there: each number once the one before is on the disk, and so on the screen."""
    phone.driver.execute_script(SAVING + '''
        const go = count => {
            save(String(count));
            PageDisk.whenSettled(() => { localStorage.shown = window.shown = count; setTimeout(go, 0, count + 1); });
        };
        go(Number(arguments[0]) + 1);''', saved(phone)[0] or 0)
    phone.wait(lambda: phone.tell('window.shown > 0'))
    return phone.tell('window.shown')


def wait_for_notice(phone):
    phone.wait(lambda: phone.tell('document.querySelector(".notice button") !== null'), 60)


def kill(phone):
    """As a phone does that needs the memory, or whose battery is empty."""
    family = [phone.driver.service.process.pid]
    for parent in family:
        family += [int(child) for thread in os.listdir(f'/proc/{parent}/task')
                   for child in open(f'/proc/{parent}/task/{thread}/children').read().split()]
    for process in reversed(family):
        os.kill(process, signal.SIGKILL)
    phone.driver.service.process.wait()


def test_a_killed_browser_has_kept_all_that_was_shown():
    folder = tempfile.mkdtemp()
    try:
        shown = 0
        for _ in range(6):
            phone = Phone(ADDRESS, folder=folder)
            wait_for_folder(phone)
            gold, items = (int(text or 0) for text in saved(phone))
            assert gold == items >= shown, (gold, items, shown)
            phone.driver.execute_script(SAVING + f'''
                const go = count => {{
                    save(String(count));
                    PageDisk.whenSettled(() => {{ window.shown = count; setTimeout(go, 0, count + 1); }});
                }};
                window.shown = {gold};
                go({gold} + 1);
            ''')
            end = time.time() + random.uniform(0.2, 1)
            while time.time() < end:
                shown = phone.tell('window.shown')
            assert shown > gold
            kill(phone)
    finally:
        shutil.rmtree(folder, ignore_errors=True)


def test_the_older_tab_stops_and_can_take_over():
    with Phone(ADDRESS) as phone:
        wait_for_folder(phone)
        older = phone.driver.current_window_handle
        phone.driver.switch_to.new_window('tab')
        phone.driver.get(ADDRESS)
        wait_for_folder(phone)
        newer = phone.driver.current_window_handle
        phone.driver.switch_to.window(older)
        wait_for_notice(phone)
        phone.driver.execute_script('document.querySelector(".notice button").click()')
        phone.wait(lambda: phone.tell('document.querySelector(".notice") === null'))
        wait_for_folder(phone)
        phone.driver.switch_to.window(newer)
        wait_for_notice(phone)


def test_the_back_key_leads_to_what_was_played_since():
    with Phone(ADDRESS) as phone:
        for visit in range(4):
            wait_for_folder(phone)
            phone.driver.execute_script('PageNotice.show = words => { localStorage.told = words; }')
            save_on_and_on(phone)
            phone.driver.get(ADDRESS + 'licences')
            phone.driver.get(f'{ADDRESS}?{visit}')
            wait_for_folder(phone)
            save_on_and_on(phone)
            phone.driver.execute_script('setTimeout(() => history.go(-2))')
            phone.wait(lambda: phone.tell('document.readyState === "complete" && window.shown === undefined'))
            wait_for_folder(phone)
            shown = phone.tell('localStorage.shown')
            assert saved(phone) == [shown, shown]
        assert phone.tell('localStorage.told') is None


def test_on_a_full_disk_downloads_give_way_and_then_the_game_waits():
    origin = ADDRESS.rstrip('/')
    with Phone('about:blank') as phone:
        phone.ask('Storage.overrideQuotaForOrigin', origin=origin, quotaSize=1000000)
        phone.driver.get(ADDRESS)
        wait_for_folder(phone)
        phone.driver.execute_script(SAVING + '''
            // Text that can't be packed.
            const letter = () => String.fromCharCode(33 + 90 * Math.random());
            window.text = size => Array.from({ length: size }, letter).join('');
            window.go = size => {
                save(window.last = text(size));
                PageDisk.whenSettled(() => window.shown = size);
            };
            FS.mkdirTree('/player/caches/1');
            FS.writeFile('/player/caches/1/package', text(700000));
            go(1);
        ''')
        phone.wait(lambda: phone.tell('window.shown') == 1)
        phone.driver.execute_script('go(300000)')
        phone.wait(lambda: phone.tell('window.shown') == 300000)
        phone.driver.execute_script('go(600000)')
        wait_for_notice(phone)
        assert phone.tell('window.shown') == 300000
        phone.ask('Storage.overrideQuotaForOrigin', origin=origin)
        phone.driver.execute_script('document.querySelector(".notice button").click()')
        phone.wait(lambda: phone.tell('window.shown') == 600000)
        text = phone.tell('window.last')
        phone.driver.refresh()
        wait_for_folder(phone)
        assert saved(phone) == [text, text]
        assert not phone.tell("FS.analyzePath('/player/caches/1/package').exists")


def test_a_save_waits_for_no_film_and_a_film_that_was_cut_off_counts_for_nothing():
    film = 'Uint8Array.from({ length: 1e6 }, (_, place) => place % 251)'
    for browser in (Phone, Safari):
        with browser(ADDRESS) as phone:
            wait_for_folder(phone)
            phone.driver.execute_async_script(SAVING + f'''
                FS.mkdirTree('/player/video');
                FS.writeFile('/player/video/first', {film});
                FS.writeFile('/player/video/second', new Uint8Array(30e6));
                const parts = setInterval(() => {{
                    if ([...PageDisk.changed.keys()].some(file => file.name === 'first')) return;
                    clearInterval(parts);
                    save('1');
                    PageDisk.whenSettled(arguments[0]);
                }});''')
            phone.driver.refresh()
            wait_for_folder(phone)
            assert saved(phone) == ['1', '1']
            phone.wait(lambda: phone.tell('PageDisk.areDownloadsBack'))
            assert phone.tell(f"String(FS.readFile('/player/video/first')) === String({film})")
            assert not phone.tell("FS.analyzePath('/player/video/second').exists && FS.stat('/player/video/second').size")


def test_a_page_put_to_sleep_in_mid_save_leaves_a_journal():
    with Phone(ADDRESS) as phone:
        wait_for_folder(phone)
        phone.driver.execute_script(SAVING + '''
            PageStore.commit = () => {}; // The transaction never ends.
            FS.mkdirTree('/player/caches/1');
            FS.writeFile('/player/caches/1/package', new Uint8Array(18e6)); // More than a journal can hold.
            window.dispatchEvent(new Event('pagehide'));
            save('1'.repeat(100000));
        ''')
        phone.driver.refresh()
        wait_for_folder(phone)
        assert saved(phone) == ['1' * 100000] * 2
        phone.wait(lambda: phone.tell('PageDisk.areDownloadsBack'))
        assert not phone.tell("FS.analyzePath('/player/caches/1/package').exists")


def test_a_closing_page_sends_its_last_word_with_the_journal():
    with Phone(ADDRESS) as phone:
        wait_for_folder(phone)
        assert phone.driver.execute_async_script(SAVING + '''
            const answer = arguments[0];
            PageStore.commit = () => {}; // The page is gone before the transaction ends.
            let sent = '';
            const socket = { readyState: WebSocket.OPEN, send: frame => sent += frame };
            PageNet.sockets.set(0, { socket });
            save('1');
            PageNet.send(0, 'deeds');
            setTimeout(() => {
                const before = sent;
                window.dispatchEvent(new Event('pagehide'));
                answer([before, sent]);
            }, 100);
        ''') == ['', 'deeds']


def test_a_disk_that_is_full_from_the_start_is_told():
    with Phone('about:blank') as phone:
        phone.ask('Storage.overrideQuotaForOrigin', origin=ADDRESS.rstrip('/'), quotaSize=1000)
        phone.driver.get(ADDRESS)
        wait_for_notice(phone)
        assert 'Free up some space' in phone.tell('document.body.innerText')
        phone.ask('Storage.overrideQuotaForOrigin', origin=ADDRESS.rstrip('/'))
        phone.driver.execute_script('document.querySelector(".notice button").click()')
        phone.wait(lambda: phone.tell('document.querySelector(".notice") === null'))
        wait_for_folder(phone)


def test_forbidden_cookies_are_told_and_the_game_begins_once_they_are_allowed():
    def set_cookies(choice):
        """As players do, in the browser's settings."""
        game = phone.driver.current_window_handle
        phone.driver.switch_to.new_window('tab')
        phone.driver.get('chrome://settings/content/siteData')
        phone.driver.execute_script("chrome.send('setDefaultValueForContentType', ['cookies', arguments[0]])", choice)
        phone.driver.close()
        phone.driver.switch_to.window(game)

    with Phone('about:blank') as phone:
        set_cookies('block')
        phone.driver.get(ADDRESS)
        phone.wait(lambda: 'Allow cookies' in phone.tell('document.body.innerText'))
        set_cookies('allow')
        phone.tap(0.5, 0.5)
        wait_for_folder(phone)


def test_what_is_synced_and_removed_at_once_holds_nothing_up():
    with Phone(ADDRESS) as phone:
        wait_for_folder(phone)
        assert phone.driver.execute_async_script(SAVING + '''
            const answer = arguments[0];
            PageDisk.whenSettled(() => {
                save('1');
                for (const name of ['gold', 'items']) FS.unlink(`/player/${name}`);
                let isSettled = false;
                PageDisk.whenSettled(() => { isSettled = true; });
                setTimeout(() => answer(isSettled)); // Sooner than anything could be stored.
            });
        ''')


def test_a_page_that_slept_saves_again_though_its_database_and_its_return_were_silent():
    with Phone(ADDRESS) as phone:
        wait_for_folder(phone)
        phone.driver.execute_script(SAVING + '''
            window.isAway = true;
            Object.defineProperty(document, 'hidden', { get: () => isAway });
            indexedDB.open = (...words) => isAway ? {} : IDBFactory.prototype.open.apply(indexedDB, words);
            PageStore.database.close();
            save('1');
        ''')
        time.sleep(8)
        assert phone.tell('PageStore.isOwing()')
        phone.driver.execute_script('isAway = false')
        phone.wait(lambda: not phone.tell('PageStore.isOwing()'))


def test_a_connection_that_is_lost_again_and_again_is_no_full_disk():
    with Phone(ADDRESS) as phone:
        open_title(phone)
        time.sleep(3)  # It saves nothing any more.
        for _ in range(5):  # As a phone does to a page in the background.
            phone.driver.execute_script('PageStore.database.onclose()')
            phone.wait(lambda: phone.tell('PageStore.database !== null'))
        assert not phone.tell('document.querySelector(".notice")')


def delete_storage(phone):
    phone.ask('Storage.clearDataForOrigin', origin=phone.tell('location.origin'),
              storageTypes='indexeddb,local_storage')


def test_what_is_deleted_during_play_is_stored_anew():
    with Phone(ADDRESS) as phone:
        wait_for_folder(phone)
        phone.driver.execute_script(SAVING + 'save("1".repeat(100000));')
        phone.wait(lambda: not phone.tell('PageStore.isOwing()'))
        delete_storage(phone)
        time.sleep(3)
        phone.driver.refresh()
        wait_for_folder(phone)
        assert saved(phone) == ['1' * 100000] * 2


def device_id(phone):
    return re.search(r'DEVICE_ID\ttext\t(.*)', events(phone))[1]


def play_as(device, steps, *words):
    """So that nobody has to play forty stages here, the desktop's game does it."""
    server = ADDRESS.replace('http://loft.test', '127.0.0.1').rstrip('/')
    with tempfile.TemporaryDirectory() as folder:
        subprocess.run([PROGRAM.with_name('loft-tools'), '--player', folder, '--server', server,
                        '--device', f'id={device}', '--script', '-', *words],
                       input=steps.replace('; ', '\n') + '\n', text=True, check=True)


def lose_and_find_a_late_game(play):
    """`play` takes the phone's id, and leaves a game there that has won many stages."""
    def has_late_lesson():
        save = f"'/player/local/{before}/pinfo.json'"
        return phone.tell(f"FS.analyzePath({save}).exists"
                          f" && new TextDecoder().decode(FS.readFile({save})).includes('606702')")

    with Phone(ADDRESS) as phone:
        wait_for_folder(phone)
        before = device_id(phone)
        assert before not in phone.tell('document.cookie')
        play(before)
        phone.driver.get(ADDRESS + 'time')
        delete_storage(phone)
        phone.driver.get(ADDRESS)
        wait_for_folder(phone)
        assert device_id(phone) == before
        assert not has_late_lesson()
        time.sleep(10)
        phone.tap(0.5, 0.89)
        phone.wait(has_late_lesson, 60)


def test_deleted_storage_brings_the_player_back():
    lose_and_find_a_late_game(lambda device: play_as(device, 'enter; wait 3', '--reached', '40'))


def test_deleted_storage_brings_a_loaded_game_back_and_not_the_one_before():
    def play(device):
        sign_in = ('enter; wait 3; restart; until "Link account"; wait 1; tap "Link account"; wait 1;'
                   f' tap "Game services"; wait 1; tap "Name"; wait 1; type "Ann {device[:8]}"; wait 1; tap "Sign in"; ')
        play_as(device[::-1], sign_in + 'until "No game has this name yet"; wait 1; tap "OK"; until "Linked"',
                '--reached', '40')
        play_as(device, sign_in + 'until "Which game?"; wait 1; tap "Load"; wait 1; tap @confirmation; type "delete";'
                ' key enter; until "Linked"; enter; wait 3')

    lose_and_find_a_late_game(play)
