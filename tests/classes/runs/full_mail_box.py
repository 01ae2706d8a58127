"""A mail box of 320 letters."""
import wire

LETTERS = 320
SENDERS = ["Ann", "Old Bo", "Guild hall", "Mei & Lin", "The ferryman"]
MAIL_LIST = "s16 s16 s16[u64:mailId u8:attachmentState u8:readFlag u32:number str:title s32:daysLeft u8:sendType str:caption]"


def letter(number):
    return [9000 + number, 2 if number % 3 == 0 else 0, number % 4 == 0, number, SENDERS[number % len(SENDERS)],
            30 - number * 30 // LETTERS, number % 2, f"Letter {number}"]


def mail_list(link, request):
    rows, first_page = max(request["rows_per_page"], 1), request["first_page"]
    first = first_page * rows
    letters = [letter(number) for number in range(first + 1, min(first + rows * request["pages"], LETTERS) + 1)]
    link.send(0x4805, wire.pack(MAIL_LIST, -(-LETTERS // rows), first_page, letters))
