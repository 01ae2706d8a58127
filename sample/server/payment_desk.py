"""Where the desktop's stand-in for the payment service reports: POST /pay/ROLE/PRODUCT, from this machine alone."""
import http.server
import re
import socket
import threading

from features.recharge import deliver
from model import Refusal


class Report(http.server.BaseHTTPRequestHandler):
    def do_POST(self):
        self.send_response(204 if self.is_delivered() else 402)
        self.end_headers()

    def is_delivered(self):
        game, named = self.server.game, re.fullmatch(r"/pay/(\d+)/(\d+)", self.path)
        with game.lock:
            if not named or not (role := game.world.roles.get(int(named[1]))):
                return False
            try:
                deliver(role, int(named[2]))
            except Refusal:
                return False
        return True

    def log_message(self, *_):
        pass


class PaymentDesk(http.server.HTTPServer):
    def __init__(self, game, port):
        super().__init__(("127.0.0.1", port), Report)
        self.game = game
        threading.Thread(target=self.serve_forever, daemon=True).start()

    def close(self):
        self.socket.shutdown(socket.SHUT_RDWR)  # wakes its thread
        self.shutdown()
        self.server_close()
