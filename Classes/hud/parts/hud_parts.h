/*
 * Gathers references to the HUD's parts, so that one part reaches another through
 * HudPart::parts(). Forward declarations are enough for that, so whoever calls a part must include
 * its header as well.
 */
#pragma once

class MainUI;

class ExpBar;
class FunctionRows;
class FunctionUnlocks;
class HudBackdrop;
class HudChat;
class HudPanels;
class HudSignals;
class InfoTip;
class QuickSlots;
class ShortcutFlights;
class TeamInvitations;
class ToolBarArea;

/// The parts of the HUD, its children, for one another.
struct HudParts {
    explicit HudParts(MainUI& hud);

    HudPanels& panels;
    HudChat& chat;
    ExpBar& exp;
    FunctionRows& rows;
    ToolBarArea& toolBar;
    QuickSlots& quickSlots;
    FunctionUnlocks& unlocks;
    ShortcutFlights& flights;
    TeamInvitations& invitations;
    InfoTip& infoTip;
    HudSignals& signals;
    HudBackdrop& backdrop;
};
