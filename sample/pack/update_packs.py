"""Resource packs for updates: a patch archive, the zip that it is downloaded in, and the manifest that names them. One of
them ships with the app."""
import hashlib
import io
import zipfile

import packed_text
import patch_archive


class Pack:
    """Files, by the names that the game asks for, in a resource directory such as "res" or "res10"."""

    def __init__(self, directory, name, files, version=1):
        self.path = f"res_etc/{directory}/{name}.patch"
        self.patch = patch_archive.archive(files, version)
        data = io.BytesIO()
        with zipfile.ZipFile(data, "w", zipfile.ZIP_DEFLATED, compresslevel=1) as archive:
            archive.writestr(zipfile.ZipInfo(f"{name}.patch", (2020, 1, 1, 0, 0, 0)), self.patch, zipfile.ZIP_DEFLATED)
        self.zip = data.getvalue()

    def lines(self):
        for path, content in ((self.path, self.patch), (self.path + ".zip", self.zip)):
            yield f"{hashlib.md5(content).hexdigest()}:{len(content)}:{path}"


def manifest(packs):
    return packed_text.pack("\n".join(line for pack in packs for line in pack.lines()).encode())


SHIPPED = Pack("res", "lanterns", [("config/lanterns.txt", "Twelve lanterns float on the pond.\n".encode())])


def build(_):
    yield "res/" + SHIPPED.path, SHIPPED.patch
