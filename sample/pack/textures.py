"""Pictures in every form that the game reads. source/pictures/list.txt says which. A line names a picture of that
folder, the file that it becomes and, for forms without transparency, the colour behind it."""
import io
import struct
import zlib

from PIL import Image

import etc1

GL_ETC1_RGB8 = 0x8D64
GL_RGB = 0x1907


def power_of_two(size):
    return tuple(1 << (side - 1).bit_length() for side in size)


def with_colour_everywhere(image):
    """Transparent pixels take the colour of their surroundings: no dark rim appears when the picture is scaled."""
    colour = Image.new("RGB", image.size)
    layers = [image]
    while max(layers[-1].size) > 1:
        layers.append(layers[-1].resize([max(1, side // 2) for side in layers[-1].size], Image.BOX))
    for layer in reversed(layers):
        layer = layer.resize(image.size, Image.NEAREST)
        colour.paste(layer.convert("RGB"), mask=layer.getchannel("A").point(lambda alpha: 255 if alpha else 0))
    return colour


def enlarged(image):
    """At the top left of a picture with sides that are powers of two."""
    size = power_of_two(image.size)
    # The border goes on outside, for filters look one pixel further.
    result = image.crop((0, 0, *size))
    width, height = image.size
    if width < size[0]:
        result.paste(image.crop((width - 1, 0, width, height)).resize((size[0] - width, height)), (width, 0))
    if height < size[1]:
        result.paste(result.crop((0, height - 1, size[0], height)).resize((size[0], size[1] - height)), (0, height))
    return result


def pvr(image):
    image = enlarged(image.convert("RGBA"))
    data = image.tobytes()
    head = (52, image.height, image.width, 0, 0x12, len(data), 32, 0xFF, 0xFF00, 0xFF0000, 0xFF000000)
    return struct.pack("<11I4sI", *head, b"PVR!", 1) + data


def ktx(image):
    data = etc1.encode(image)
    head = (0x04030201, 0, 1, 0, GL_ETC1_RGB8, GL_RGB, *image.size, 0, 0, 1, 1, 0, len(data))
    return b"\xABKTX 11\xBB\r\n\x1A\n" + struct.pack("<14I", *head) + data


def kxr(image, entries):
    has_alpha = image.mode == "RGBA"
    body = b"KXR\0" + struct.pack("<3i?i", 0, *image.size, has_alpha, len(entries))
    for tag, payload in entries:
        body += tag + struct.pack("<I?3i", 0, False, 0, 0, len(payload)) + payload
    return struct.pack("<II", 0, len(body)) + zlib.compress(body, 9)


def etc_container(image):
    if image.mode != "RGBA":
        return kxr(image, [(b"ETC1", ktx(enlarged(image.convert("RGB"))))])
    colour, alpha = with_colour_everywhere(image), image.getchannel("A").convert("RGB")
    return kxr(image, [(b"ETC1", ktx(enlarged(colour))), (b"ETCA", ktx(enlarged(alpha)))])


def picture_file(image, form, **options):
    data = io.BytesIO()
    image.save(data, form, **options)
    return data.getvalue()


def jpeg(image, behind):
    flat = Image.new("RGB", image.size, behind)
    flat.paste(image, mask=image.getchannel("A") if image.mode == "RGBA" else None)
    return picture_file(flat, "JPEG", quality=95, subsampling=0)


FORMS = (
    (".etc.kxr", lambda image, behind: etc_container(image)),
    (".pvr.kxr", lambda image, behind: kxr(image, [(b"PVR2", pvr(image))])),
    (".pvr", lambda image, behind: pvr(image)),
    (".png", lambda image, behind: picture_file(image, "PNG")),
    (".jpg", jpeg),
)


def from_list(source, lines):
    """The files that a list of pictures asks for."""
    for fields in (line.split() for line in lines.splitlines()):
        if not fields or fields[0] == "//":
            continue
        picture, target, behind = fields[0], fields[1], (fields[2:] or ["#000000"])[0]
        with Image.open(source / f"pictures/{picture}") as image:
            encode = next(encode for ending, encode in FORMS if target.endswith(ending))
            yield target, encode(image, behind)


def build(source):
    yield from from_list(source, "\n".join(source.lines("pictures", "list.txt")))
