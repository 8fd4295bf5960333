"""In a browser the game plays and looks as it does on a desktop."""
import functools
import pathlib
import subprocess
import tempfile

from PIL import Image, ImageChops

from delivery import events, open_title
from hands import LINK_ACCOUNT
from phone import ADDRESS, Phone

PROJECT = pathlib.Path(__file__).parents[2]
DESKTOP = PROJECT / 'build/default'

SIZE = (405, 900)
NOTCH = 36  # The desktop build pretends one of this height on screens of this shape.
CLOSE = (0.87, 0.36)
PLAY = (0.5, 0.89)

MOMENTS = 25  # So many and so close that all that breathes, blinks or waves has been seen in each of its poses.
CELL = 15
MOST = 6  # Of 255. What is the same differs by 2; a missing word by 40.


def test_stages_go_the_same_way():
    programs = [DESKTOP / 'stages'], ['node', PROJECT / 'build/phones/stages.js']
    plays = [subprocess.Popen([*program, PROJECT / 'build/content', PROJECT / 'content'], stdout=subprocess.PIPE,
                              stderr=subprocess.STDOUT, text=True) for program in programs]
    desktop, browser = (play.communicate()[0].splitlines() for play in plays)
    assert 'score' in desktop[-1], desktop
    for there, here in zip(desktop, browser, strict=True):
        assert here == there


def desktop_pictures(folder):
    """Of each window, one for each moment."""
    def film(name):
        return ''.join(f'wait 0.17\npicture {folder}/{name}{moment}.png\n' for moment in range(MOMENTS))

    script = f'''until "Play"
        wait 3
        {film('title')}
        tap "Link account"
        wait 3
        {film('account')}
        back
        wait 1
        tap "Play"
        until "Tap two that match."
        wait 3
        {film('lesson')}'''
    subprocess.run([DESKTOP / 'loft-tools', '--size', f'{SIZE[0]}x{SIZE[1]}', '--script', '-'], input=script,
                   text=True, check=True)
    return {name: [Image.open(f'{folder}/{name}{moment}.png').convert('RGB') for moment in range(MOMENTS)]
            for name in ('title', 'account', 'lesson')}


def take_over_time(phone):
    """From now on the game's time passes only in `play`, so that a slow machine shows no earlier moment."""
    phone.driver.execute_script('''
        const tick = _PageTick, ticksPerTurn = 20;
        let now = performance.now(), left = 0, whenPlayed = () => {};
        window.play = (seconds, then) => { left = Math.round(60 * seconds); whenPlayed = then; };
        _PageTick = () => {
            if (left === 0) whenPlayed();
            for (let i = 0; i < ticksPerTurn && left > 0; ++i, --left) tick(now += 1000 / 60);
        };''')


def play(phone, seconds):
    phone.driver.execute_async_script('play(...arguments)', seconds)


def page_pictures(folder):
    def picture(name):
        play(phone, 3)
        phone.picture(f'{folder}/{name}.png')
        return Image.open(f'{folder}/{name}.png').convert('RGB')

    with Phone('about:blank', SIZE, density=1) as phone:
        phone.ask('Emulation.setSafeAreaInsetsOverride', insets={'top': NOTCH})
        phone.driver.get(ADDRESS)
        open_title(phone)
        take_over_time(phone)
        pictures = {'title': picture('title')}
        phone.tap(*LINK_ACCOUNT)
        pictures['account'] = picture('account')
        phone.tap(*CLOSE)
        play(phone, 1)
        phone.tap(*PLAY)
        phone.wait(lambda: play(phone, 0.5) or 'A60_T_Start' in events(phone), 60)
        pictures['lesson'] = picture('lesson')
    return pictures


def difference(picture, moments):
    """In the cell that differs most. No colour is wrong that lies between those of two moments."""
    picture, *moments = (whole.resize([length // CELL for length in SIZE], Image.Resampling.BOX)
                         for whole in (picture, *moments))
    lightest, darkest = (functools.reduce(choose, moments) for choose in (ImageChops.lighter, ImageChops.darker))
    beyond = ImageChops.add(ImageChops.subtract(picture, lightest), ImageChops.subtract(darkest, picture))
    return max(most for _, most in beyond.getextrema())


def test_pictures_are_those_of_the_desktop():
    with tempfile.TemporaryDirectory() as folder:
        desktop = desktop_pictures(folder)
        page = page_pictures(folder)
    differences = {name: difference(page[name], desktop[name]) for name in page}
    if max(differences.values()) <= MOST:
        return
    sheet = Image.new('RGB', (2 * SIZE[0], len(page) * SIZE[1]))
    for row, name in enumerate(page):
        sheet.paste(desktop[name][0], (0, row * SIZE[1]))
        sheet.paste(page[name], (SIZE[0], row * SIZE[1]))
    file = PROJECT / 'build/pictures/phones.png'
    file.parent.mkdir(exist_ok=True)
    sheet.save(file)
    raise AssertionError(f'{differences}. Look at {file}: left the desktop, right the page')
