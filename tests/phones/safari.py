"""Safari's engine plays the game, too."""
from delivery import events, open_title
from hands import SKY, leave
from phone import ADDRESS, Safari
from play import FIRST_STAGE, begin_first_stage, reload, save, win_first_stage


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
