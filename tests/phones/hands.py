"""Fingers, keys and typing, and what becomes of the page: hidden, left, or without its pictures."""
import time

from phone import ADDRESS, Phone

# Where things stand on the title, and in the windows that open from there.
SKY = (0.5, 0.2)
LINK_ACCOUNT = (0.5, 0.957)
GAME_SERVICES = (0.5, 0.61)
NAME_FIELD = (0.5, 0.492)
LINE_START = (0.15, 0.492)
SIGN_IN = (0.68, 0.643)
SHEET = (0.117, 0.3)
LEAVE = (0.68, 0.57)


def open_title():
    phone = Phone(ADDRESS)
    phone.wait(lambda: phone.tell('Module.calledRun'))
    # What the game hears from the page, and the line in which one types.
    phone.driver.execute_script('''
        window.isFirst = true;
        window.heard = [];
        const { press, setHidden } = PageWindow, { follow } = PageKeyboard;
        PageWindow.press = key => { heard.push(key); press.call(PageWindow, key); };
        PageWindow.setHidden = hidden => { heard.push(hidden); setHidden.call(PageWindow, hidden); };
        PageKeyboard.follow = (place, line, caret) => {
            window.typed = line;
            window.caretPlace = place.left;
            follow.call(PageKeyboard, place, line, caret);
        };''')
    time.sleep(10)
    return phone


def leave(phone):
    """Answers whether that was done. The first try may only have closed the question."""
    if phone.tell('PageWindow.resting'):
        return True  # A tap would start it again.
    phone.back()
    time.sleep(1)
    phone.tap(*LEAVE)
    time.sleep(1)
    return phone.tell('PageWindow.resting')


def open_name_field(phone):
    for x, y in (LINK_ACCOUNT, GAME_SERVICES, NAME_FIELD):
        phone.swipe((x, y), (x + 0.032, y))  # No finger is quite still.
        time.sleep(2)
    assert phone.tell('PageKeyboard.hasKeys()'), phone.said()


def test_a_name_is_typed_with_composition_above_the_phones_keyboard():
    with open_title() as phone:
        open_name_field(phone)

        phone.ask('Input.insertText', text='Lumi')
        for syllable in 'ㅎ하한':
            phone.ask('Input.imeSetComposition', text=syllable, selectionStart=1, selectionEnd=1)
        phone.ask('Input.insertText', text='한')
        phone.wait(lambda: phone.tell('typed') == 'Lumi한')

        keyboard_top = 300
        phone.driver.execute_script(f'Object.defineProperty(visualViewport, "height", {{ value: {keyboard_top} }})')
        time.sleep(1)
        assert phone.tell('PageKeyboard.field.getBoundingClientRect().bottom') < keyboard_top
        # The window has gone up with its line, and the finger finds its button there.
        lift = phone.tell('-PageWindow.canvas.getBoundingClientRect().top') / phone.size[1]
        phone.tap(SIGN_IN[0], SIGN_IN[1] - lift, seconds=1)
        phone.wait(lambda: not phone.tell('PageKeyboard.hasKeys()'))
        phone.wait(lambda: phone.tell('PageWindow.canvas.getBoundingClientRect().top') == 0)
        phone.wait(lambda: phone.colour(*SHEET)[0] < 200)  # In the shade of the answer.


def test_a_word_that_is_still_put_together_is_corrected_where_the_finger_points():
    def compose(word):
        for length in range(1, len(word) + 1):
            phone.ask('Input.imeSetComposition', text=word[:length], selectionStart=length, selectionEnd=length)

    with open_title() as phone:
        open_name_field(phone)
        start = phone.tell('caretPlace')
        for word, typed in (('Mia', 'Mia'), ('Їжак', 'Їжак'), ('한한', '')):
            compose(word)
            phone.wait(lambda: phone.tell('[typed, PageKeyboard.field.value]') == [typed, word])
            phone.tap(*LINE_START)
            phone.wait(lambda: phone.tell('[typed, caretPlace]') == [word, start])
            compose('M')
            phone.wait(lambda: phone.tell('typed') == 'M' + word)
            phone.driver.execute_script('PageKeyboard.field.value = ""; PageKeyboard.tell()')
            phone.wait(lambda: phone.tell('typed') == '')
        # Whoever has put the keyboard away gets it back, too.
        phone.driver.execute_script('PageKeyboard.field.focus = () => { window.isAsked = true; }')
        phone.tap(*LINE_START)
        phone.wait(lambda: phone.tell('window.isAsked'))


def test_a_keyboard_that_is_closed_by_its_own_key_leaves_the_picture_in_its_place():
    with open_title() as phone:
        open_name_field(phone)
        phone.driver.execute_script(
            'Object.defineProperty(visualViewport, "height", { configurable: true, value: 300 })')
        phone.wait(lambda: phone.tell('PageWindow.canvas.getBoundingClientRect().top') < 0)
        phone.driver.execute_script('delete visualViewport.height; PageKeyboard.field.blur()')
        phone.wait(lambda: phone.tell('PageWindow.canvas.getBoundingClientRect().top') == 0)


def test_a_tablets_mouse_clicks_and_types_though_two_of_its_buttons_were_down():
    def press(kind, place, button):
        phone.ask('Input.dispatchMouseEvent', type=f'mouse{kind}', x=place[0] * phone.size[0], y=place[1] * phone.size[1],
                  button=button, clickCount=1)

    with open_title() as phone:
        for kind in ('Pressed', 'Released'):
            for button in ('left', 'right'):
                press(kind, SKY, button)
        for place in (LINK_ACCOUNT, GAME_SERVICES, NAME_FIELD):
            press('Pressed', place, 'left')
            press('Released', place, 'left')
            time.sleep(3)
        phone.wait(lambda: phone.tell('PageKeyboard.hasKeys()'))


def test_letters_that_the_title_had_no_need_of_are_shown_too():
    with open_title() as phone:
        open_name_field(phone)
        start = phone.tell('caretPlace')
        phone.ask('Input.insertText', text='별별')
        phone.wait(lambda: phone.tell('caretPlace') > start + 0.05)


def test_back_is_the_back_key_many_times_after_one_tap_and_a_left_game_starts_again():
    with open_title() as phone:
        phone.tap(*SKY)
        for _ in range(5):
            phone.back()
            time.sleep(1)
        assert phone.tell('heard') == ['Back'] * 5
        phone.wait(lambda: leave(phone))
        phone.wait(lambda: phone.tell('history.state') is None)
        phone.tap(*SKY)
        phone.wait(lambda: not phone.tell('window.isFirst') and phone.tell('Module.calledRun'))


def test_a_hidden_game_waits_and_goes_on_where_it_was():
    with open_title() as phone:
        game = phone.driver.current_window_handle
        phone.driver.switch_to.new_window('tab')
        time.sleep(2)
        phone.driver.close()
        phone.driver.switch_to.window(game)
        phone.wait(lambda: phone.tell('heard') == [True, False])
        phone.tap(*SKY)
        phone.wait(lambda: leave(phone))


def start_anew_but_not_for_ever(words, trouble, next_trouble):
    with open_title() as phone:
        phone.driver.execute_script('setTimeout(() => { throw new TypeError("This is an extension\'s.") })')
        time.sleep(1)
        assert phone.tell('isFirst')
        phone.driver.execute_script(trouble)
        phone.wait(lambda: not phone.tell('window.isFirst') and phone.tell('Module.calledRun'))
        phone.driver.execute_script('isFirst = true;' + next_trouble)
        phone.wait(lambda: phone.tell('PageWindow.resting'))
        time.sleep(2)
        assert phone.tell('isFirst') and words in phone.tell('document.body.innerText')
        phone.tap(*SKY)
        phone.wait(lambda: not phone.tell('window.isFirst'))


LOSE_CANVAS = 'PageWindow.canvas.getContext("webgl2").getExtension("WEBGL_lose_context").loseContext();'


def test_a_lost_drawing_starts_the_game_anew_but_not_for_ever():
    start_anew_but_not_for_ever('short of memory', LOSE_CANVAS, LOSE_CANVAS)


def test_a_crash_starts_the_game_anew_but_not_for_ever():
    touch_of_no_kind = 'setTimeout(() => _PageTouch(9, 0, 0, 0))'
    turn_that_fails = 'PageWindow.follow = () => { throw new TypeError("This is the page\'s."); }'
    start_anew_but_not_for_ever('', touch_of_no_kind, turn_that_fails)


def test_a_text_for_which_the_game_needs_more_memory_arrives_whole():
    with open_title() as phone:
        phone.driver.execute_script(
            '[...PageNet.sockets.values()].pop().events.push(["text", "x".repeat(67e6)])')
        phone.wait(lambda: 'a bad frame of 67000000 bytes' in phone.said())


def test_the_canvas_follows_each_shape_and_is_never_too_large():
    with open_title() as phone:
        for width, height, density, notch, side, foot in ((412, 915, 3, 40, 0, 30), (915, 412, 3, 0, 47, 20),
                                                          (206, 458, 5.25, 20, 0, 15), (1366, 1024, 2, 0, 0, 0)):
            phone.ask('Emulation.setDeviceMetricsOverride', width=width, height=height, deviceScaleFactor=density,
                      mobile=True)
            phone.ask('Emulation.setSafeAreaInsetsOverride', insets={'top': notch, 'left': side, 'bottom': foot})
            time.sleep(1)
            shown = phone.tell('[PageWindow.canvas.clientWidth, PageWindow.canvas.clientHeight]')
            assert shown == [width, height]
            drawn = phone.tell('[PageWindow.canvas.width, PageWindow.canvas.height]')
            assert drawn[0] <= max(2 * width, 720) and drawn[0] * drawn[1] < 4.1e6
            # Also where large letters are wanted, and the page has few pixels for that.
            assert min(drawn) >= min(720, density * min(width, height))
            scale = drawn[0] / width
            assert phone.tell('[PageWindow.notch, PageWindow.sides]') == [notch * scale, side * scale]
            assert foot * scale / 2 <= phone.tell('PageWindow.foot') <= foot * scale
        phone.ask('Emulation.setDeviceMetricsOverride', width=412, height=915, deviceScaleFactor=2.6, mobile=True)
        phone.driver.execute_script("document.querySelector('[name=viewport]').content = 'width=980'")  # As on a desktop.
        phone.wait(lambda: phone.tell('PageWindow.canvas.clientWidth >= 980 && PageWindow.canvas.width <= 2 * 412 + 2'))
