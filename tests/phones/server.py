"""A server of one's own that hands out the game, as ./serve --phones starts it.

    with Server() as server, Phone(server.address) as phone: ...
"""
import contextlib
import http.server
import pathlib
import re
import signal
import subprocess
import tempfile
import threading

PROGRAM = pathlib.Path(__file__).parents[2] / 'build/default/loft-server'


class Server:
    def __init__(self, *words):
        """Further ones for its command line."""
        self.words = words

    def __enter__(self):
        self.data = tempfile.TemporaryDirectory()
        self.port = 0
        self.start()
        self.address = f'http://loft.test:{self.port}/'
        return self

    def __exit__(self, *_):
        self.stop()
        self.data.cleanup()

    def start(self):
        """After a stop it goes on with its data, at the same address."""
        words = [PROGRAM, '--phones', '--listen', '127.0.0.1', '--port', str(self.port), '--data', self.data.name,
                 *self.words]
        self.process = subprocess.Popen(words, stdout=subprocess.PIPE, text=True)
        self.port = re.search(r':(\d+)$', self.process.stdout.readline())[1]

    @contextlib.contextmanager
    def replaced(self, handler):
        """Nobody reaches the server meanwhile: this answers at its address."""
        self.stop()
        with http.server.ThreadingHTTPServer(('127.0.0.1', int(self.port)), handler) as other:
            other.handle_error = lambda *_: None  # Browsers break off what they don't want.
            threading.Thread(target=other.serve_forever).start()
            try:
                yield
            finally:
                other.shutdown()
        self.start()

    def fall_silent(self):
        """The system still takes calls for it."""
        self.process.send_signal(signal.SIGSTOP)

    def go_on(self):
        self.process.send_signal(signal.SIGCONT)

    def stop(self):
        self.process.terminate()
        self.go_on()
        self.process.wait()
        self.process.stdout.close()
