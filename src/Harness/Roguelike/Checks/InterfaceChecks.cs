using System.Numerics;
using Engine.Canvas;
using Harness.Capture;
using static Harness.Roguelike.HudLayoutCheck;

namespace Harness.Roguelike;

/// <summary>Checks the interface while a run is played: panels, regions, cards and texts. Without graphics there is nothing to check.</summary>
internal sealed class InterfaceChecks(RunDriver driver)
{
    private const int ShownProblems = 6;

    private static RoguelikeHUD? Hud => Platform.Current.HasGraphics ? Find.First<RoguelikeHUD>() : null;

    /// <summary>Waits until panels that have just been opened can be read.</summary>
    public static IEnumerator<Wait> WaitForPanels()
    {
        yield return Wait.RealSeconds(1);
        yield return Wait.Frame;
    }

    /// <summary>Judges the whole layout for a state of the run, as soon as it can be seen.</summary>
    public IEnumerator<Wait> Layout(RunState state, string label = "")
    {
        // The interface adapts to a window's new size only in the next frame.
        Vector2 size;
        do
        {
            size = Screen.Size;
            yield return Wait.Frame;
        }
        while (Screen.Size != size);
        // Pictures from elsewhere hide the interface meanwhile, and there would be nothing to judge.
        while (Hud.OrNull() is { } hidden && !hidden.CanvasRect.Owner.ActiveSelf) yield return Wait.Frame;
        if (driver.Controller is var game && game != null && game.State != state)
        {
            driver.LogEvent($"hud self-check [{state}{label}]: superseded by {game.State}");
            yield break;
        }
        if (Hud.OrNull() is not { } hud)
        {
            if (Platform.Current.HasGraphics) driver.LogEvent($"hud self-check [{state}{label}]: no HUD -> FAIL");
            yield break;
        }
        JudgeLayout(hud, state, label);
    }

    /// <summary>Judges what is shown now. It also looks for two faults of its own making, to prove that faults are found.</summary>
    private void JudgeLayout(RoguelikeHUD hud, RunState state, string label)
    {
        var (canvas, scale) = (hud.CanvasRect, Screen.Width / hud.CanvasRect.Size.X);
        var canvasArea = Of(canvas);
        List<(string, Area)> contained =
        [
            .. canvas.Owner.GetAllInChildren<Box>()
                .Where(box => box != canvas && !box.Name.StartsWith("Fx", StringComparison.Ordinal) && box.Owner.GetInParents<ClipBox>() == null)
                .Select(box => ($"{box.Transform.Parent!.Name}/{box.Name}", Of(box))),
        ];
        var regions = hud.FixedRegions().ToList();
        var shownRegions = regions.Where(static region => region.Region.Owner.Active).Select(region => (region.Name, Area: Of(region.Region)))
            .ToList();
        var safeArea = Of(hud.SafeRect);
        List<string> problems =
        [
            .. WrongPanels(hud, state),
            .. shownRegions.Where(region => !Contains(safeArea, region.Area))
                .Select(static region => $"{region.Name} leaves the safe area {Describe(region.Area)}"),
            .. Problems(canvasArea, contained, shownRegions),
        ];
        if (hud.AbilitySocketCount != AbilityBar.SlotCount)
            problems.Add($"{hud.AbilitySocketCount} ability sockets for {AbilityBar.SlotCount} slot keys");
        var foundFaults = CountKnownFaults(canvasArea, Of(Region("health")), Of(Region("wave")));
        if (foundFaults != 2) problems.Add("negative control not detected");
        driver.Judge(
            $"hud self-check [{state}{label}] {canvasArea.High.X - canvasArea.Low.X:0}x{canvasArea.High.Y - canvasArea.Low.Y:0}: "
            + $"{contained.Count} rects, {shownRegions.Count} regions, sockets {hud.AbilitySocketCount}/{AbilityBar.SlotCount}, "
            + $"control {(foundFaults == 2 ? "detected" : $"MISSED ({foundFaults}/2)")}",
            [.. problems.Take(ShownProblems)]);

        Box Region(string name) => regions.Find(region => region.Name == name).Region;

        Area Of(Box box)
        {
            var (low, high) = box.OnScreen();
            return new(low / scale, high / scale);
        }
    }

    /// <summary>Checks that each offered card has room for its text.</summary>
    public IEnumerator<Wait> CheckCards()
    {
        yield return Wait.Frame;
        if (Hud.OrNull() is not { } hud) yield break;
        List<string> problems = [];
        var count = 0;
        foreach (var (block, field) in hud.CardTextBlocks())
        {
            count++;
            var (textArea, fieldArea) = (Of(block), Of(field));
            if (!Contains(fieldArea, textArea)) problems.Add($"card {count} text {Describe(textArea)} outside field {Describe(fieldArea)}");
        }
        driver.Judge($"card self-check: {count} cards", problems);

        static Area Of(Box box)
        {
            var (low, high) = box.OnScreen();
            return new(low, high);
        }
    }

    /// <summary>Logs all texts that a player couldn't read properly.</summary>
    public void CheckTexts(string moment)
    {
        if (Hud.OrNull() is not { } hud) return;
        var flaws = TextFlaws.Find(hud.CanvasRect);
        driver.LogEvent(
            $"text overflow [{moment}] [{UiLocalization.Language.Code()}]: {flaws.Count}{(flaws.Count > 0 ? $" - {string.Join("; ", flaws)}" : "")}");
    }

    /// <summary>Takes a picture with a name, checks the texts on it, and logs the size of the sheet that holds their letters.</summary>
    public IEnumerator<Wait> Shoot(string label)
    {
        var sheet = Find.First<Label>().OrNull()?.Style.Font.Sheet;
        driver.LogEvent($"ui tour {label}: font atlas {(sheet is null ? "none" : $"{sheet.Width}x{sheet.Height}")}");
        driver.Pictures.Shoot(label);
        CheckTexts(label);
        yield return Wait.Frame;
    }

    private static IEnumerable<string> WrongPanels(RoguelikeHUD hud, RunState state)
    {
        foreach (var other in Enum.GetValues<RunState>())
        {
            var panel = hud.PanelFor(other).Owner;
            var shouldBeActive = other == state || other == RunState.Playing && state == RunState.Paused;
            if (panel.ActiveSelf != shouldBeActive) yield return $"{panel.Name} active={panel.ActiveSelf}, want {shouldBeActive}";
        }
    }

    /// <summary>Returns how many of two known faults are found: one region off the canvas, and one on top of another.</summary>
    private static int CountKnownFaults(Area canvas, Area health, Area wave)
    {
        var covering = health.Moved((wave.Low + wave.High - health.Low - health.High) / 2);
        return Problems(
            canvas, [("control-outside", health.Moved(new(canvas.High.X - canvas.Low.X, 0)))], [("control-health", covering), ("wave", wave)]).Count;
    }
}
