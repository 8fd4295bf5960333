"""The browser takes the canvas away, with all pictures, as phones do when memory is short."""
from delivery import open_title
from hands import LOSE_CANVAS
from phone import ADDRESS, Phone
from play import DENSITY, PLAY, STAGE, begin_first_stage, is_green, open_lobby, press, save, win_first_stage
from server import Server


def test_a_drawing_that_is_lost_in_lobby_or_stage_brings_the_title_and_all_goods_back():
    def lose():
        before = save(phone)
        phone.driver.execute_script('window.isFirst = true;' + LOSE_CANVAS)
        phone.wait(lambda: not phone.tell('window.isFirst'))
        press(phone, PLAY)
        return before

    with Server() as server, Phone('about:blank', density=DENSITY) as phone:
        open_lobby(phone, server)
        before = lose()
        phone.wait(lambda: is_green(phone, STAGE), 60)
        assert save(phone)['inventoryCache'] == before['inventoryCache']
    with Phone(ADDRESS, density=DENSITY) as phone:
        begin_first_stage(phone)
        lose()
        win_first_stage(phone)


def test_a_drawing_that_is_lost_while_the_page_loads_or_refused_later_is_no_fault_of_the_browser():
    with Phone('about:blank', density=DENSITY) as phone:
        loses_first = phone.ask('Page.addScriptToEvaluateOnNewDocument', source='''
            const make = HTMLCanvasElement.prototype.getContext;
            HTMLCanvasElement.prototype.getContext = function(...words) {
                const context = make.apply(this, words);
                if (context && !sessionStorage.hasLost) context.getExtension('WEBGL_lose_context').loseContext();
                sessionStorage.hasLost = true;
                return context;
            };''')
        phone.driver.get(ADDRESS)
        open_title(phone)
        phone.ask('Page.removeScriptToEvaluateOnNewDocument', **loses_first)
        phone.ask('Page.addScriptToEvaluateOnNewDocument', source='''
            HTMLCanvasElement.prototype.getContext = () => null;''')
        phone.driver.refresh()
        phone.wait(lambda: 'short of memory' in phone.tell('document.body.innerText'))
