using System.Numerics;
using Engine.Canvas;
using Harness.Capture;

namespace Harness.Lobby.Walk;

/// <summary>Finds what would keep a player from reading the panel of challenges, or from pressing its buttons.</summary>
public static class PanelFlaws
{
    /// <summary>Pixels by which a part may leave the safe area, and by which two buttons may overlap.</summary>
    private const float OffScreen = .5f, Overlap = 1;

    /// <summary>Parts that must be wholly visible if they are there. Tools look for them by these names.</summary>
    private static readonly HashSet<string> Pieces = new(StringComparer.Ordinal)
    {
        "PvPChallengesPanel", "HeaderRow", "Map", "BrowserRoot", "TauntInput", "ButtonsRow", "Create Challenge", "Refresh", "Play Bot",
        "ChallengeList", "BotLobbyRoot", "First Bot Slot", "Second Bot Slot", "Start Practice", "RecoveryRoot", "MatchStatusRoot", "Leave Match",
    };

    public static List<string> Find(Box panel)
    {
        var flaws = TextFlaws.Find(panel);
        // A long list shows only some of its buttons.
        var buttons = panel.Owner.GetAllInChildren<Button>().Where(static one => !one.IsScrolledAway()).ToArray();
        foreach (var piece in panel.Owner.GetAllInChildren<Box>())
            if (Pieces.Contains(piece.Name) && Leaves(piece)) flaws.Add($"'{piece.Name}' is clipped by the viewport");
        foreach (var button in buttons)
        {
            if (Leaves(button.Get<Box>()!)) flaws.Add($"button '{button.Name}' is clipped by the viewport");
            if (Covering(button) is { } other) flaws.Add($"button '{button.Name}' is not the top raycast target; hit {other}");
        }
        for (var i = 0; i < buttons.Length; i++)
            for (var k = i + 1; k < buttons.Length; k++)
            {
                var ((low, high), (otherLow, otherHigh)) = (buttons[i].Get<Box>()!.OnScreen(), buttons[k].Get<Box>()!.OnScreen());
                var overlap = Vector2.Min(high, otherHigh) - Vector2.Max(low, otherLow);
                if (overlap.X > Overlap && overlap.Y > Overlap)
                    flaws.Add($"buttons '{buttons[i].Name}' and '{buttons[k].Name}' overlap by {overlap.Format()}");
            }
        return flaws;
    }

    /// <summary>Returns the name of what covers the middle of a button, or null if a pointer meets the button itself.</summary>
    public static string? Covering(Button button)
    {
        List<Graphic> under = [];
        var (low, high) = button.Get<Box>()!.OnScreen();
        PointerEvents.Find((low + high) / 2, under);
        return under is [var top, ..] && ReferenceEquals(PointerEvents.TargetOf(top), button) ? null
            : under is [var other, ..] ? other.Name : "nothing";
    }

    private static bool Leaves(Box piece)
    {
        var ((low, high), safe) = (piece.OnScreen(), Screen.SafeArea);
        return low.X < safe.X - OffScreen || low.Y < safe.Y - OffScreen
            || high.X > safe.X + safe.Z + OffScreen || high.Y > safe.Y + safe.W + OffScreen;
    }

    private static bool IsScrolledAway(this Button button)
    {
        if (button.Owner.GetInParents<ClipBox>().OrNull() is not { } window) return false;
        var ((low, high), (windowLow, windowHigh)) = (button.Get<Box>()!.OnScreen(), window.Get<Box>()!.OnScreen());
        return low.Y < windowLow.Y || high.Y > windowHigh.Y;
    }
}
