"""Safari's engine plays the game, too."""
from delivery import events, open_title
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
