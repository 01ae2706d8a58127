"""What keeps a connection alive."""


def ping(link, request):
    link.send(0x1101, request.body)


ANSWERS = {0x1100: ping}
