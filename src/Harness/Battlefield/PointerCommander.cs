using System.Numerics;
using Application.Abilities;
using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Application.Match.Rewards;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Engine.Canvas;
using Harness.Lobby.Walk;
using Harness.Match;
using Harness.Soak;
using SharedKernel.Identifiers;

namespace Harness.Battlefield;

/// <summary>
/// Carries out what <see cref="CommanderHarnessBot"/> decides as a player would: finds things on the screen, drags them into view and
/// taps them. A tap that doesn't do what it should is reported as a fault of the interface.
/// </summary>
internal sealed class PointerCommander(SimulatedPointer hand, Action<string> tell)
{
    /// <summary>Names of the buttons for warriors and abilities.</summary>
    private static readonly Dictionary<CatalogId, string> Buttons = new()
    {
        [BotDecisionPolicy.Builder] = "BUILDER", [BotDecisionPolicy.Archer] = "ARCHER", [BotDecisionPolicy.Swordsman] = "SWORD",
        [AbilityCatalog.Artillery.Id] = "ARTILLERY", [AbilityCatalog.Thicket.Id] = "THICKET",
    };

    private readonly Dictionary<string, int> faults = [];

    private static Commander Controller => Find.First<Commander>()!;

    private static Vector2 Middle => Screen.Size * new Vector2(.5f, .58f);

    private static string NameOfSelected => Controller.SelectedEntity.OrNull() is { } one ? NameOf(one) : "nothing";

    public IReadOnlyDictionary<string, int> Faults => faults;

    /// <summary>Plays until the battle ends or the time is over.</summary>
    /// <param name="idly">Whether to give no orders, and so let the village fall.</param>
    public IEnumerator<Wait> Play(float seconds, bool idly)
    {
        var end = Clock.SceneNow + seconds;
        using MatchHarnessGameplaySnapshotSource snapshots = new(Controller);
        CommanderHarnessBot bot = new(0, new CommanderSurvey(Controller));
        // Zooms out first, as a player does to see the whole land.
        yield return Wait.For(hand.Zoom(FindOpenLand(), -4));
        while (Clock.SceneNow < end && !Controller.BattleWaves!.HasEnded)
        {
            if (IsButtonVisible("Reward", out var reward)) yield return Wait.For(Take(reward));
            else if (!idly)
                foreach (var order in bot.Decide(snapshots.CaptureBotSnapshot()))
                    // A tap that was meant for something else may have opened loot, which must be answered first.
                    if (!IsButtonVisible("Reward", out _)) yield return Wait.For(CarryOut(order));
            yield return Wait.Frames(10);
        }
    }

    /// <summary>Presses a button by its name, even if it is disabled.</summary>
    public IEnumerator<Wait> Press(string name)
    {
        if (IsButtonVisible(name, out var button) || IsButtonVisible(name, out button, usable: false)) yield return Wait.For(Press(button));
        else Fault($"no button {name}");
    }

    private static bool IsButtonVisible(string name, out Button button, bool usable = true)
    {
        foreach (var candidate in Button.All)
            if ((candidate.Name == name || candidate.Transform.Parent!.Name == name) && (candidate.IsUsable || !usable))
            {
                button = candidate;
                return true;
            }
        button = null!;
        return false;
    }

    private IEnumerator<Wait> CarryOut(ICommand order) => order switch
    {
        SelectDeploymentDestinationCommand to => Select(Find.All<WarriorDestination>().First(place => place.SceneId == to.DestinationId)),
        SpawnWarriorsCommand some => Recruit(Buttons[some.UnitId], some.Count),
        ActivateAbilityCommand strike => Strike(Buttons[strike.AbilityId], strike.Target.ToVector()),
        ActivateBuffCommand one when BuffCatalog.TryResolve(Controller.LocalBuffSystem, one.BuffId, out var buff) => Buy(buff!.Name),
        RequestRewardOfferCommand when Find.First<LootDrop>() is { } loot => Pick(loot),
        // Other orders need no tap, or are already carried out.
        _ => Enumerable.Empty<Wait>().GetEnumerator(),
    };

    private IEnumerator<Wait> Recruit(string trade, int count)
    {
        // Buttons show the effect of the last tap or payment only in the next frame.
        yield return Wait.Frame;
        var (page, village) = (Find.First<BattleInterface>()!, Controller.LocalVillage!);
        while (count > 0 && Controller.HasAvailableWarriorDestination && !Controller.BattleWaves!.HasEnded)
        {
            var batch = page.RecruitmentBatches.Where(size => size <= count).Max();
            for (var turns = 0; page.SpawnMultiplier != batch && turns < page.RecruitmentBatches.Count; turns++)
                yield return Wait.For(Press("Mult"));
            // Prices may have risen since the bot decided.
            if (!IsButtonVisible(trade, out var button)) yield break;
            HashSet<Warrior> recruitsBefore = [.. village.OwnedWarriors];
            yield return Wait.For(Press(button));
            if (village.OwnedWarriors.All(recruitsBefore.Contains)) Fault($"{batch} {trade} didn't come");
            count -= batch;
        }
    }

    /// <summary>Aims an ability at a place and uses it, if it is ready.</summary>
    private IEnumerator<Wait> Strike(string ability, Vector3 target)
    {
        if (!IsButtonVisible(ability, out _)) yield break;
        for (var tries = 0; tries < 6 && Screen.Size / 2 - Seen(target) is var toTarget && toTarget.Length() > 20; tries++)
            yield return Wait.For(DragLand(toTarget));
        yield return Wait.For(Press(ability));
        yield return Wait.For(Press(ability));
        yield return Wait.Frame;
        if (IsButtonVisible(ability, out _)) Fault($"{ability} struck nothing");
    }

    private IEnumerator<Wait> Buy(string buff)
    {
        if (!IsButtonVisible(buff, out _) && IsButtonVisible("TrayToggle", out var toggle))
        {
            yield return Wait.For(Press(toggle));
            // The tray takes a moment to open.
            yield return Wait.RealSeconds(.3f);
        }
        if (!IsButtonVisible(buff, out var card)) yield break;
        var view = card.Owner.GetInParents<ScrollView>()!.Get<Box>()!;
        for (var tries = 0; tries < 12; tries++)
        {
            var ((low, high), (viewLow, viewHigh)) = (card.Get<Box>()!.OnScreen(), view.OnScreen());
            if (low.X >= viewLow.X - 1 && high.X <= viewHigh.X + 1) break;
            var dragWidth = (high.X > viewHigh.X ? -.6f : .6f) * (viewHigh.X - viewLow.X);
            var start = (viewLow + viewHigh) / 2;
            yield return Wait.For(hand.Drag(start - new Vector2(dragWidth / 2, 0), start + new Vector2(dragWidth / 2, 0)));
            // The list keeps rolling for a moment after a drag.
            yield return Wait.RealSeconds(.5f);
        }
        yield return Wait.For(Press(card));
        if (!Controller.LocalBuffSystem!.AvailableBuffs.Any(known => known.Name == buff && Controller.LocalBuffSystem.IsBuffActive(known)))
            Fault($"{buff} wasn't bought");
        if (IsButtonVisible("TrayToggle", out var toggleAgain)) yield return Wait.For(Press(toggleAgain));
    }

    private IEnumerator<Wait> Select(Component stronghold)
    {
        var target = stronghold.Get<EntitySelectionTarget>()!;
        if (Controller.SelectedEntity == target) yield break;
        yield return Wait.For(DragIntoView(stronghold));
        yield return Wait.For(hand.Tap(Seen(stronghold)));
        // Loot that lies in front of a tower takes the tap.
        if (Controller.SelectedEntity != target && !IsButtonVisible("Reward", out _))
            Fault($"a tap on {NameOf(stronghold)} selected {NameOfSelected}");
    }

    private IEnumerator<Wait> Pick(LootDrop loot)
    {
        yield return Wait.For(DragIntoView(loot));
        if (loot == null) yield break;
        yield return Wait.For(hand.Tap(Seen(loot)));
        yield return Wait.RealSeconds(.8f);
        if (IsButtonVisible("Reward", out var reward)) yield return Wait.For(Take(reward));
        else if (loot != null) Fault($"a tap on loot opened nothing but selected {NameOfSelected}");
    }

    /// <summary>Takes a gift and waits until a player would have seen the land behind it, since taps there don't count before.</summary>
    private IEnumerator<Wait> Take(Button gift)
    {
        yield return Wait.For(Press(gift));
        yield return Wait.For(SoakInput.SeePage());
    }

    /// <summary>Drags the ground until an object lies where the interface doesn't cover it. If it stays covered, closes a page.</summary>
    private IEnumerator<Wait> DragIntoView(Component target)
    {
        const int patience = 9;
        for (var tries = 0; tries < 2 * patience; tries++)
        {
            if (target == null || IsClear(Seen(target), 0)) yield break;
            if (tries == patience && IsButtonVisible("Close", out var close))
            {
                yield return Wait.For(Press(close));
                tell($"closed a page that covered {NameOf(target)} at {Clock.SceneNow:0} s");
            }
            yield return Wait.For(DragLand(FindOpenLand() - Seen(target)));
        }
        Fault($"{NameOf(target)} couldn't be brought into view");
    }

    /// <summary>Drags the land by a distance on the screen, or by as much of it as one drag can reach.</summary>
    private IEnumerator<Wait> DragLand(Vector2 offset)
    {
        var reach = .3f * MathF.Min(Screen.Width, Screen.Height);
        if (offset.Length() > reach) offset *= reach / offset.Length();
        var start = FindOpenLand();
        return hand.Drag(start, start + offset);
    }

    /// <summary>Returns the point nearest to the middle of the screen that has open land around it.</summary>
    private static Vector2 FindOpenLand()
    {
        const int steps = 16;
        var room = .06f * MathF.Min(Screen.Width, Screen.Height);
        return Enumerable.Range(1, steps - 1).SelectMany(static x =>
            Enumerable.Range(1, steps - 1).Select(y => Screen.Size * new Vector2(x, y) / steps))
            .Append(Middle).OrderBy(static point => Vector2.Distance(point, Middle)).FirstOrDefault(point => IsClear(point, room), Middle);
    }

    private static bool IsClear(Vector2 point, float room)
    {
        foreach (var direction in (ReadOnlySpan<Vector2>)[default, Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
        {
            var corner = point + direction * room;
            if (corner.X <= 0 || corner.Y <= 0 || corner.X >= Screen.Width || corner.Y >= Screen.Height || PointerEvents.IsOver(corner)) return false;
        }
        return true;
    }

    private static string NameOf(Component component) => $"{component.Name} {component.Transform.SiblingIndex}";

    private static Vector2 Seen(Component component) => Seen(component.Transform.Position + new Vector3(0, component is LootDrop ? .5f : 3, 0));

    private static Vector2 Seen(Vector3 position)
    {
        var point = Controller.View.Camera.WorldToScreen(position);
        return point.Z > 0 ? new(point.X, point.Y) : Screen.Size - new Vector2(point.X, point.Y);
    }

    private IEnumerator<Wait> Press(Button button)
    {
        var (low, high) = button.Get<Box>()!.OnScreen();
        if (PanelFlaws.Covering(button) is { } other) Fault($"{button.Name} is covered by {other}");
        yield return Wait.For(hand.Tap((low + high) / 2));
    }

    private void Fault(string description)
    {
        // The page at a battle's end covers all buttons, so nothing counts as a fault then.
        if (Find.First<BattleWaves>() is { HasEnded: true }) return;
        faults[description] = faults.GetValueOrDefault(description) + 1;
        if (faults[description] == 1) tell($"FAULT {description} at {Clock.SceneNow:0} s");
    }
}
