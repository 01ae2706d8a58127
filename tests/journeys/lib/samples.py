"""Somebody else's layouts have samples where the game puts its own texts and items: none may be left."""
import re
import xml.etree.ElementTree as xml

import journey
from findings import Findings
from packages import take_layouts
from replay import play_through, replay_of

SAMPLE = "SAMPLE"
LABEL = "com.v2q.studio.ui.edit.gui.UELabel"
# The widgets that the game empties before it fills them, by the end of their layout's name.
EMPTIED = {
    "ui_jstouxiang_1": "touxiang",
    "ui_zhanling1": r"skill\d|jn_miaoshu|jn_xiangqing\d|jinbiicons",
    "ui_jinenkuang1": "kuang|describe1",
    "ui_renwu_1": r"mubiao|h?gezi\d",
    "ui_renwutanchu_1": r"gezi\d",
    "ui_renwunpc_1": r"gezi\d",
    "ui_chengzhang_zbpeiyang_1": "zbname|djname",
    "ui_chengzhang_zbqianghua_1": "gun2",
    "youjianzhuye": r"yjgd|fj\d",
    "ui_jingjia_mianban": "jingjialiebiao|wanjiamindan",
    "ui_chibangzhuye1": r"\d+|zhanshi",
    "ui_shizhuanghecheng": "zb[156]|nk3",
    "ui_shengchan_1": "gggg",
    "pelk_paihang": "gggg",
    "ui_npc": "neirong",
    "ui_libao1": r"item\d",
    "pelk-hanghang1": r"dikuang\d",
}


def with_samples(file, layout):
    names = next((names for ending, names in EMPTIED.items() if file.endswith(f"/{ending}.gui.xml")), None)
    if not names:
        return layout
    root = xml.fromstring(layout)
    for widget in list(root.iter()):
        if re.fullmatch(names, widget.get("name", "")):
            label = xml.SubElement(widget.find("childs"), LABEL, name="_sample", text=SAMPLE, x="0", y="0", width="80",
                                   height="20", visible="true", enable="false", textFontSize="12", textColor="ffffffff")
            xml.SubElement(label, "layout", style="NULL")
            xml.SubElement(label, "childs")
    return xml.tostring(root)


def samples_journey(_, function):
    @replay_of(function)
    def play():
        found = Findings()

        def look_on():
            sight = journey.look()
            for spot in sight.words(SAMPLE):
                found.add(f"a sample is left in {sight.path_of(spot.node)}")

        take_layouts(with_samples)
        journey.stage.onlooker = look_on
        function.begin()
        play_through(function)
        found.fail()

    return play
