#!/usr/bin/env python3
"""A file server to try downloads against.

    http_server.py FOLDER [--port 8001]

It knows ranges. How a reply comes can be asked for in the address, as in "/pack.zip?cut=5000":

    cut=N      the connection ends after N bytes of the body       chunked    chunks instead of a length
    slow=S     S seconds pass between pieces of 16 KiB             whole      as a server without ranges
    status=N   this status instead of the file
"""
import argparse
import http.server
import pathlib
import re
import sys
import threading
import time
import urllib.parse

PIECE = 16 * 1024


class Handler(http.server.BaseHTTPRequestHandler):
    protocol_version = "HTTP/1.1"

    def do_HEAD(self):
        self.reply(with_body=False)

    def do_GET(self):
        self.reply(with_body=True)

    def do_POST(self):
        """Gives back what it got."""
        self.headed(200, self.rfile.read(int(self.headers["Content-Length"])))

    def headed(self, status, body, headers=()):
        self.send_response(status)
        for name, value in headers:
            self.send_header(name, value)
        self.send_header("Content-Length", str(len(body)))
        self.end_headers()
        self.wfile.write(body)

    def reply(self, with_body):
        address = urllib.parse.urlsplit(self.path)
        query = address.query or self.server.wishes.get(address.path, "")
        wish = dict(urllib.parse.parse_qsl(query, keep_blank_values=True))
        path = (self.server.folder / urllib.parse.unquote(address.path).lstrip("/")).resolve()
        self.server.asked.append((self.path, self.headers.get("Range")))
        if "status" in wish or not path.is_relative_to(self.server.folder) or not path.is_file():
            return self.headed(int(wish.get("status", 404)), b"no such file\n" if with_body else b"")
        content = path.read_bytes()
        start = re.fullmatch(r"bytes=(\d+)-", self.headers.get("Range", "")) if "whole" not in wish else None
        start = int(start[1]) if start else None
        if start is not None and start >= len(content):
            return self.headed(416, b"", [("Content-Range", f"bytes */{len(content)}")])
        body = content[start or 0 :]
        self.send_response(200 if start is None else 206)
        if start is not None:
            self.send_header("Content-Range", f"bytes {start}-{len(content) - 1}/{len(content)}")
        if "chunked" in wish:
            self.send_header("Transfer-Encoding", "chunked")
        else:
            self.send_header("Content-Length", str(len(body)))
        self.end_headers()
        if with_body:
            self.send_body(body[: int(wish.get("cut", len(body)))], "chunked" in wish, float(wish.get("slow", 0)))
            self.close_connection = "cut" in wish

    def send_body(self, body, chunked, pause):
        for at in range(0, len(body), PIECE):
            piece = body[at : at + PIECE]
            self.wfile.write(b"%x\r\n%b\r\n" % (len(piece), piece) if chunked else piece)
            time.sleep(pause)
        if chunked:
            self.wfile.write(b"0\r\n\r\n")

    def log_message(self, *_):
        pass


class FileServer(http.server.ThreadingHTTPServer):
    """Serves a folder from a thread of its own until shutdown() is called. `asked` lists (path, range) of every
    request. `wishes` has what addresses ask for that come without a query: {"/pack.zip": "cut=5000"}."""

    daemon_threads = True

    def __init__(self, folder, port=0):
        super().__init__(("127.0.0.1", port), Handler)
        self.folder = pathlib.Path(folder).resolve()
        self.port = self.server_address[1]
        self.asked = []
        self.wishes = {}
        self.thread = threading.Thread(target=self.serve_forever, daemon=True)
        self.thread.start()

    def handle_error(self, request, client_address):
        if not isinstance(sys.exc_info()[1], ConnectionError):  # the client may go at any time
            super().handle_error(request, client_address)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("folder")
    parser.add_argument("--port", type=int, default=8001)
    options = parser.parse_args()
    FileServer(options.folder, options.port).thread.join()


if __name__ == "__main__":
    main()
