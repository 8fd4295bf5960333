"""Phones, as far as tests can have them.

    with Phone('http://loft.test:8080/') as phone:
        phone.wait(lambda: phone.tell('Module.calledRun'))
        phone.tap(0.5, 0.8)
        phone.picture('title.png')
"""
import io
import os
import shutil
import tempfile
import time

from PIL import Image
from selenium import webdriver
from selenium.webdriver.common.actions.action_builder import ActionBuilder
from selenium.webdriver.webkitgtk.service import Service


# Of the server that run.py has started.
ADDRESS = os.environ.get('LOFT_ADDRESS', 'http://loft.test:8080/')


class Browser:
    """What both phones can do. Places are fractions of the screen, from its top left."""

    def __enter__(self):
        return self

    def __exit__(self, *_):
        self.driver.quit()

    def tell(self, expression):
        return self.driver.execute_script(f'return {expression}')

    def wait(self, condition, seconds=30):
        end = time.time() + seconds
        while not condition():
            if time.time() > end:
                raise TimeoutError(f'not within {seconds} s; the page said: {self.said()}')
            time.sleep(0.05)

    def picture(self, file):
        self.driver.save_screenshot(file)

    def colour(self, x, y):
        """Red, green and blue, as the screen shows them there."""
        picture = Image.open(io.BytesIO(self.driver.get_screenshot_as_png())).convert('RGB')
        return picture.getpixel((x * picture.width, y * picture.height))


class Phone(Browser):
    """Chromium with a phone's screen and real touches.

    The address doesn't count as secure, like that of a server at home, so pages lack here what they lack there.
    """

    def __init__(self, address, size=(412, 915), density=2, folder=None):
        """With a folder, the browser keeps there what pages have stored."""
        self.size = size
        self.own_folder = None if folder else tempfile.mkdtemp()
        options = webdriver.ChromeOptions()
        options.binary_location = '/usr/bin/chromium'
        for word in ('--headless=new', '--no-sandbox', '--disable-dev-shm-usage', '--use-angle=swiftshader',
                     '--enable-unsafe-swiftshader', '--host-resolver-rules=MAP loft.test 127.0.0.1',
                     f'--user-data-dir={folder or self.own_folder}'):
            options.add_argument(word)
        options.set_capability('goog:loggingPrefs', {'browser': 'ALL'})
        self.driver = webdriver.Chrome(options=options, service=webdriver.chrome.service.Service('/usr/bin/chromedriver'))
        self.ask('Emulation.setDeviceMetricsOverride', width=size[0], height=size[1], deviceScaleFactor=density,
                 mobile=True)
        self.ask('Emulation.setTouchEmulationEnabled', enabled=True, maxTouchPoints=5)
        self.driver.get(address)

    def __exit__(self, *_):
        super().__exit__()
        if self.own_folder:
            shutil.rmtree(self.own_folder, ignore_errors=True)

    def ask(self, command, **details):
        """Any command of the browser's developer tools."""
        return self.driver.execute_cdp_cmd(command, details)

    def said(self):
        return '\n'.join(line['message'] for line in self.driver.get_log('browser'))

    def tap(self, x, y, seconds=0):
        self.swipe((x, y), seconds=seconds)

    def swipe(self, *points, seconds=0):
        """The finger rests for so long at the end."""
        places = [{'x': x * self.size[0], 'y': y * self.size[1]} for x, y in points]
        self.ask('Input.dispatchTouchEvent', type='touchStart', touchPoints=[places[0]])
        for place in places[1:]:
            self.ask('Input.dispatchTouchEvent', type='touchMove', touchPoints=[place])
        time.sleep(seconds)
        self.ask('Input.dispatchTouchEvent', type='touchEnd', touchPoints=[])

    def back(self):
        """By the browser's own key: unlike `history.back()`, that skips steps that were made without a tap."""
        for kind in ('rawKeyDown', 'keyUp'):
            self.ask('Input.dispatchKeyEvent', type=kind, modifiers=1, key='ArrowLeft', code='ArrowLeft',
                     windowsVirtualKeyCode=37, nativeVirtualKeyCode=37)


class Safari(Browser):
    """Safari's engine, with a mouse. It finds no server by name, and counts this machine's own address as secure."""

    def __init__(self, address):
        # webdriver.WebKitGTK() would want other words on Debian 13 than on 12.
        self.service = Service('/usr/bin/WebKitWebDriver', log_path=os.devnull)
        self.service.start()
        self.driver = webdriver.Remote(self.service.service_url, options=webdriver.WebKitGTKOptions())
        self.driver.set_window_size(447, 1031)  # Its narrowest, and as high as makes the page a phone's.
        self.open(address)

    def __exit__(self, *_):
        super().__exit__()
        self.service.stop()

    def open(self, address):
        self.driver.get(address.replace('loft.test', '127.0.0.1'))

    def said(self):
        return self.tell('document.body.innerText')

    def tap(self, x, y):
        width, height = self.tell('[innerWidth, innerHeight]')
        finger = ActionBuilder(self.driver)
        finger.pointer_action.move_to_location(x * width, y * height).click()
        finger.perform()

    def back(self):
        self.driver.back()
