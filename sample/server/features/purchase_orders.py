"""Purchase orders of the auction house. An order holds its money, and made-up sellers fill it step by step."""
import dataclasses
import itertools

from features.auction import fee
from features.functions import MENU
from model import CATALOGUE, MONEY, Refusal, glad, point, request

MOST, SECONDS = 4, 2 * 3600
STEP_SECONDS, STEPS = 30, 4
ENDED, FILLED = 1, 2
RED_POINT = 601


@dataclasses.dataclass(eq=False)
class Order:
    id: int
    template: object
    count: int
    price: int
    ends: float
    done: int = 0
    waiting: int = 0  # bought, and not yet collected

    def goods(self):
        return self.template.id, self.template.icon, self.template.quality, self.template.name, self.count, self.done


class Book:
    def __init__(self):
        self.live, self.history, self.numbers = {}, [], itertools.count(1)


def order_of(role, number):
    if number not in role.state(Book).live:
        raise Refusal("That order is over.")
    return role.state(Book).live[number]


@request("getMarketOrderList")
def tell_orders(role, code=0x4042):
    role.send(code, "u8 u8[u64 u32 u32 u8 str u32 u32 u32 u32 u32]", MOST,
              [(order.id, *order.goods(), order.waiting, order.price, max(int(order.ends - role.world.now), 0))
               for order in role.state(Book).live.values()])


@request("getMarketOrderHistory")
def tell_history(role):
    role.send(0x404A, "u8[u8 u32 u32 u8 str u32 u32 u32]",
              [(FILLED if order.done == order.count else ENDED, *order.goods(), order.price)
               for order in role.state(Book).history[-20:]])


def deliver(role, order):
    """Nobody delivers for less than a trader pays."""
    if order.id not in role.state(Book).live or order.done == order.count or order.price < order.template.price * order.count:
        return
    more = min(-(-order.count // STEPS), order.count - order.done)
    order.done, order.waiting = order.done + more, order.waiting + more
    role.world.after(STEP_SECONDS, deliver, role, order)


@point(RED_POINT, MENU)
def delivered(role):
    return sum(order.waiting for order in role.state(Book).live.values())


@request("addMarketOrder")
def publish(role, template_id, count, price):
    book = role.state(Book)
    if len(book.live) == MOST or template_id not in CATALOGUE or not count:
        raise Refusal("You can't publish this order.")
    role.pay(MONEY, price + fee(count, price))
    order = Order(next(book.numbers), CATALOGUE[template_id], count, price, role.world.now + SECONDS)
    book.live[order.id] = order
    role.world.after(STEP_SECONDS, deliver, role, order)
    tell_orders(role, 0x4044)


def hand_out(role, order):
    if order.waiting:
        role.give(order.template, order.waiting)
    order.waiting = 0


def end(role, order):
    book = role.state(Book)
    book.history.append(book.live.pop(order.id))


@request("getMarketOrderItem")
def collect(role, number):
    order = order_of(role, number)
    if not order.waiting:
        raise Refusal("Nothing has been delivered.")
    hand_out(role, order)
    if order.done == order.count:
        end(role, order)
    role.send(0x4048, "str", glad("The delivery is in your bag."))


@request("cancelMarketOrder")
def cancel(role, number):
    order = order_of(role, number)
    hand_out(role, order)
    role.earn(MONEY, order.price - order.price * order.done // order.count)
    end(role, order)
    tell_orders(role, 0x4046)
