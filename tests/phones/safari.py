"""Safari's engine plays the game, too."""
import time

from delivery import events, open_title
from hands import SKY, leave
from phone import ADDRESS, Safari
from play import FIRST_STAGE, begin_first_stage, reload, save, win_first_stage
from storage import save_on_and_on, saved, wait_for_folder


def test_the_program_comes_once_and_a_won_stage_is_kept():
    with Safari(ADDRESS) as phone:
        open_title(phone)
        files = phone.tell("performance.getEntriesByType('resource').map(file => file.name)")
        program = [file for file in files if file.endswith(('.wasm', '.js', '.pack'))]
        assert len(program) == len(set(program)) == 3, files
        begin_first_stage(phone)
        win_first_stage(phone)
        reload(phone)
        phone.wait(lambda: 'A831_Exp2GameReady' in events(phone), 60)
        assert save(phone)['stageCache']['final'] == FIRST_STAGE


def test_a_game_that_was_left_is_found_again_with_its_picture():
    with Safari(ADDRESS) as phone:
        open_title(phone)
        phone.tap(*SKY)
        phone.wait(lambda: leave(phone))
        phone.wait(lambda: phone.tell('history.state') is None)
        phone.driver.execute_async_script('''
            let left = 100; // The last picture that is drawn comes sooner, and stays.
            const turn = () => left-- > 0 ? requestAnimationFrame(turn) : arguments[0]();
            turn();''')
        phone.back()
        phone.driver.forward()
        bare_page = (140, 200, 240)
        phone.wait(lambda: phone.tell('PageWindow.resting') and phone.colour(*SKY) != bare_page)


def test_whoever_leaves_the_page_gets_in_again_and_finds_the_last_deed():
    with Safari(ADDRESS) as phone:
        wait_for_folder(phone)
        phone.driver.execute_script('''
            FS.mkdirTree('/player/caches/1'); // Each visit reads this back while it saves.
            for (let i = 0; i < 30; ++i) FS.writeFile(`/player/caches/1/${i}`, new Uint8Array(1e6));''')
        for _ in range(4):
            wait_for_folder(phone)
            shown = save_on_and_on(phone)
            phone.open(ADDRESS + 'licences')
            phone.open(ADDRESS)
            wait_for_folder(phone)
            gold, items = saved(phone)
            assert gold == items and int(gold) >= shown, (gold, items, shown)


def test_a_page_that_was_left_saves_again_after_the_back_key():
    with Safari(ADDRESS) as phone:
        wait_for_folder(phone)
        save_on_and_on(phone)
        phone.open(ADDRESS + 'licences')
        phone.back()
        before = phone.tell('window.shown')  # The page is the same one.
        phone.wait(lambda: phone.tell('window.shown') > before + 10)
        shown = phone.tell('window.shown')
        phone.driver.refresh()
        wait_for_folder(phone)
        assert int(saved(phone)[0]) >= shown


def test_whoever_leaves_while_the_page_loads_gets_in_by_the_back_key():
    with Safari(ADDRESS) as phone:
        for seconds in (0, 0.1, 0.2, 0.3, 0.4):
            wait_for_folder(phone)
            phone.driver.refresh()
            time.sleep(seconds)
            phone.open(ADDRESS + 'licences')
            phone.back()
        wait_for_folder(phone)
