"""Finds what writes the player's store: by the store's name, by a local name for a part of it, or through a function
that hands out such a part."""
import re

FUNCTION = re.compile(r"^(?!namespace|class|struct|enum|using)([^\s{}#][^;{}()]*?)\b(\w+)\([^;{}]*\)(?: const)? {"
                      r"([^\n]+}$|\n.*?^})", re.M | re.S)
MAY_BE_WRITTEN = re.compile(r"(?<!const )\b[\w:<>]+[*&] (?:\w+::)?$")  # the result of a function, up to its name
REFERENCE = re.compile(r"(?<!const )\b[\w:<>]+[*&]+ (?:const )?(\w+) ?[=:] (?:[^;?(]*\? )?[&*]*([^;]+)")
ITERATOR = re.compile(r"\bauto (\w+) = (?:std::(?:ranges::)?\w*find\w*\()?([^;]+)")
ARGUMENTS = r"\((?:[^()]|\([^()]*\))*\)"
STEP = rf"(?:(?:\.|->)\w+(?:{ARGUMENTS})?|\[[^\]]*\])"  # three of them in store().a->b(1)[c]
CHANGE = r"(?:\s*(?:[-+|&]?=(?!=)|\+\+|--)|(?:\.|->)(?:set(?!Listener)|save|read|clear|push_back|emplace|erase|reset)\w*\()"


class Functions:
    """Those of a folder's sources, {path: text}. What a function calls there counts as its own."""

    def __init__(self, texts):
        found = [(path, *function) for path, text in texts.items() for function in FUNCTION.findall(text)]
        self.givers = {"getPack"}  # the views of bags show the store's own
        for _ in range(2):  # one may pass on what another gives
            self.givers |= {name for _, result, name, body in found if MAY_BE_WRITTEN.search(result)
                            and re.search(rf"\breturn (?:[^;]*[?:] )?[&*]*{self.part(self.names(body))}", body)}
        self.bodies = {}
        for path, _, name, body in found:
            self.bodies.setdefault(name, {}).setdefault(path, []).append(body)
        self.writers = {(path, name) for path, _, name, body in found if self.writes(body)}
        known = 0
        while known != len(self.writers):
            known = len(self.writers)
            self.writers |= {(path, name) for path, _, name, body in found
                             if any(self.writer(path, called) for called in re.findall(r"(?<![.>:])\b(\w+)\(", body))}

    def writer(self, path, name):
        """Whether the function that this file calls by this name writes the store."""
        own = self.bodies.get(name, {})
        return any((where, name) in self.writers for where in ([path] if path in own else own))

    def part(self, names=()):
        """A pattern for whatever is a part of the store, these names too."""
        return "(?:" + "|".join([r"\bstore\(\)", *(rf"\b{name}{ARGUMENTS}" for name in self.givers),
                                 *(rf"\b{name}\b" for name in names)]) + ")"

    def names(self, lines):
        """The local names that these lines have for parts of it."""
        names = []
        for match in sorted((*REFERENCE.finditer(lines), *ITERATOR.finditer(lines)), key=lambda match: match.start()):
            sought = "" if match.re is REFERENCE else rf"{STEP}*(?:\.find\w*\(|, |\.begin\()"
            if re.match(self.part(names) + sought, match[2]):
                names.append(match[1])
        return names

    def writes(self, lines):
        """Whether these lines do so themselves."""
        named, part = self.part(self.names(lines)), self.part()
        return re.search(rf"{part}{STEP}*{CHANGE}|{named}{STEP}+{CHANGE}|(?:\+\+|--){part}"
                         rf"|\b(?:read\w*|std::(?:exchange|erase\w*))\([^;]*?{part}", lines)
