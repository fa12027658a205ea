using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Engine.Canvas;

namespace Harness.Battlefield;

/// <summary>
/// Commands a battle as a player does: he looks where things stand on the screen, brings into view what he doesn't see, and presses
/// there. Whatever a press doesn't reach is a fault of the interface, and he tells of it.
/// </summary>
internal sealed class PointerCommander(Hand hand, Action<string> tell)
{
    /// <summary>The names of their buttons.</summary>
    private static readonly Dictionary<WarriorType, string> Trades = new()
    {
        [WarriorType.Builder] = "BUILDER", [WarriorType.Archer] = "ARCHER", [WarriorType.Swordsman] = "SWORD",
    };

    private static readonly string[] Abilities = ["ARTILLERY", "THICKET"];

    private readonly Dictionary<string, int> faults = [];

    private static TowerDefenseController Controller => Find.First<TowerDefenseController>()!;

    private static Vector2 Middle => Screen.Size * new Vector2(.5f, .58f);

    public IReadOnlyDictionary<string, int> Faults => faults;

    /// <summary>Plays until the battle ends or the time is over.</summary>
    /// <param name="idly">Lets the village fall.</param>
    public IEnumerator<Wait> Play(float seconds, bool idly)
    {
        var end = Clock.SceneNow + seconds;
        // He looks at the whole before he begins.
        yield return Wait.For(hand.Zoom(FreeGround(), -4));
        while (Clock.SceneNow < end && !Controller.SpawnController!.HasEnded)
        {
            if (Sees("Reward", out var gift)) yield return Wait.For(Press(gift));
            else if (!idly)
            {
                if (Find.First<LootDrop>() is { } loot) yield return Wait.For(Pick(loot));
                yield return Wait.For(Rule(Controller.LocalVillage!));
                yield return Wait.For(Strike(Controller.LocalVillage!.Transform.Position));
            }
            for (var i = 0; i < 10; i++) yield return Wait.Frame;
        }
    }

    /// <summary>Presses a button by its name, whether it can be used or not.</summary>
    public IEnumerator<Wait> Press(string name)
    {
        if (Sees(name, out var button) || Sees(name, out button, usable: false)) yield return Wait.For(Press(button));
        else Fault($"no button {name}");
    }

    private static bool Sees(string name, out Button button, bool usable = true)
    {
        foreach (var one in Button.All)
            if ((one.Name == name || one.Transform.Parent!.Name == name) && (one.IsUsable || !usable))
            {
                button = one;
                return true;
            }
        button = null!;
        return false;
    }

    private IEnumerator<Wait> Rule(Village village)
    {
        if (Steward.NextBuff(village) is { } buff) yield return Wait.For(Buy(buff.Name));
        if (Steward.NextRecruit(village) is not var (tower, trade)) yield break;
        yield return Wait.For(Select(tower));
        if (Controller.SelectedDestination != tower.Get<WarriorDestination>()) yield break;
        // What he has just chosen or earned shows in the next frame.
        yield return Wait.Frame;
        var (people, purse) = (village.OwnedWarriors.Count, village.ResourceManager!.CurrentResources);
        yield return Wait.For(Press(Trades[trade]));
        if (village.OwnedWarriors.Count <= people && village.ResourceManager.CurrentResources >= purse) Fault($"{Trades[trade]} cost nothing");
    }

    /// <summary>Aims whatever ability is ready at raiders who come near the village in a crowd.</summary>
    private IEnumerator<Wait> Strike(Vector3 home)
    {
        const float near = 70, close = 9;
        const int crowd = 4;
        foreach (var ability in Abilities)
        {
            if (!Sees(ability, out _)) continue;
            var foes = Find.All<Enemy>().Select(static foe => foe.Transform.Position).Where(foe => Vector3.Distance(foe, home) < near).ToArray();
            if (foes.Length < crowd) yield break;
            var middle = foes.MaxBy(foe => foes.Count(other => Vector3.Distance(foe, other) < close));
            if (foes.Count(other => Vector3.Distance(middle, other) < close) < crowd) yield break;
            for (var tries = 0; tries < 6 && Screen.Size / 2 - Seen(middle) is var way && way.Length() > 20; tries++)
            {
                var reach = .35f * MathF.Min(Screen.Width, Screen.Height);
                var start = FreeGround();
                yield return Wait.For(hand.Drag(start, start + (way.Length() > reach ? way * reach / way.Length() : way)));
            }
            yield return Wait.For(Press(ability));
            yield return Wait.For(Press(ability));
            yield return Wait.Frame;
            if (Sees(ability, out _)) Fault($"{ability} struck nothing");
        }
    }

    private IEnumerator<Wait> Buy(string buff)
    {
        if (!Sees(buff, out _) && Sees("TrayToggle", out var toggle))
        {
            yield return Wait.For(Press(toggle));
            // It glides open.
            yield return Wait.RealSeconds(.3f);
        }
        if (!Sees(buff, out var card)) yield break;
        var view = card.Owner.GetInParents<ScrollView>()!.Get<Box>()!;
        for (var tries = 0; tries < 12; tries++)
        {
            var ((low, high), (from, to)) = (card.Get<Box>()!.OnScreen(), view.OnScreen());
            if (low.X >= from.X - 1 && high.X <= to.X + 1) break;
            var way = (high.X > to.X ? -.6f : .6f) * (to.X - from.X);
            var start = (from + to) / 2;
            yield return Wait.For(hand.Drag(start - new Vector2(way / 2, 0), start + new Vector2(way / 2, 0)));
            // What was thrown rolls on.
            yield return Wait.RealSeconds(.5f);
        }
        yield return Wait.For(Press(card));
        if (!Controller.LocalBuffSystem!.AvailableBuffs.Any(known => known.Name == buff && Controller.LocalBuffSystem.IsBuffActive(known)))
            Fault($"{buff} wasn't bought");
        if (Sees("TrayToggle", out var open)) yield return Wait.For(Press(open));
    }

    private IEnumerator<Wait> Select(Component stronghold)
    {
        var target = stronghold.Get<EntitySelectionTarget>()!;
        if (Controller.SelectedEntity == target) yield break;
        yield return Wait.For(Bring(stronghold));
        yield return Wait.For(hand.Tap(Seen(stronghold)));
        // Loot that lies before a tower is picked up first.
        if (Controller.SelectedEntity != target && !Sees("Reward", out _))
            Fault($"a tap on {NameOf(stronghold)} selected {(Controller.SelectedEntity.OrNull() is { } other ? NameOf(other) : "nothing")}");
    }

    private IEnumerator<Wait> Pick(LootDrop loot)
    {
        yield return Wait.For(Bring(loot));
        if (loot == null) yield break;
        yield return Wait.For(hand.Tap(Seen(loot)));
        yield return Wait.RealSeconds(.3f);
        if (Sees("Reward", out var gift)) yield return Wait.For(Press(gift));
        else if (loot != null) Fault("a tap on loot opened nothing");
    }

    /// <summary>Drags the ground until something lies where nothing covers it.</summary>
    private IEnumerator<Wait> Bring(Component thing)
    {
        for (var tries = 0; tries < 14; tries++)
        {
            if (thing == null) yield break;
            var at = Seen(thing);
            var inside = at.X > 0 && at.Y > 0 && at.X < Screen.Width && at.Y < Screen.Height;
            if (inside && !PointerEvents.IsOver(at)) yield break;
            var reach = .3f * MathF.Min(Screen.Width, Screen.Height);
            var way = Middle - at;
            if (way.Length() > reach) way *= reach / way.Length();
            var start = FreeGround();
            yield return Wait.For(hand.Drag(start, start + way));
        }
        Fault($"{NameOf(thing)} couldn't be brought into view");
    }

    /// <summary>Where a drag can begin, as near to the middle as pages allow.</summary>
    private static Vector2 FreeGround()
    {
        for (var aside = 0; aside < 12; aside++)
        {
            var at = Middle + Screen.Size * new Vector2(0, (aside % 2 == 0 ? -.04f : .04f) * (aside + 1) / 2);
            if (!PointerEvents.IsOver(at)) return at;
        }
        return Middle;
    }

    private static string NameOf(Component thing) => $"{thing.Name} {thing.Transform.SiblingIndex}";

    private static Vector2 Seen(Component thing) => Seen(thing.Transform.Position + new Vector3(0, thing is LootDrop ? .5f : 3, 0));

    private static Vector2 Seen(Vector3 place)
    {
        var at = Controller.View.Camera.WorldToScreen(place);
        return at.Z > 0 ? new(at.X, at.Y) : Screen.Size - new Vector2(at.X, at.Y);
    }

    private IEnumerator<Wait> Press(Button button)
    {
        var (low, high) = button.Get<Box>()!.OnScreen();
        var at = (low + high) / 2;
        List<Graphic> under = [];
        PointerEvents.Find(at, under);
        if (under.Count == 0 || !ReferenceEquals(PointerEvents.TakerOf(under[0]), button))
            Fault($"{button.Name} is covered by {(under.Count > 0 ? under[0].Name : "nothing")}");
        yield return Wait.For(hand.Tap(at));
    }

    private void Fault(string what)
    {
        faults[what] = faults.GetValueOrDefault(what) + 1;
        if (faults[what] == 1) tell($"FAULT {what} at {Clock.SceneNow:0} s");
    }
}
